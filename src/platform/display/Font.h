#pragma once

#include <string>

#include "platform/base/Types.h"

// Pango's own types, so that few files need its headers.
typedef struct _PangoContext PangoContext;
typedef struct _PangoFont PangoFont;

namespace kv {

// The fonts of the game are the same few on every machine, whatever else is installed there.

/// The families that stand for a font name of the game, the ones for missing characters last.
const char* fontFamilies(const std::string& name);

/// What texts are laid out with. Nothing in it depends on the screen, so that a text breaks and measures
/// alike at every size of the window.
PangoContext* fontContext();

/// Has this font pictures in place of letters? They have colours of their own, and no outline.
bool hasPictures(PangoFont* font);

/// Are the letters of this font bold by themselves? The Chinese ones never are.
bool isBold(PangoFont* font);

/// Letters that have no bold are drawn twice: how far apart, for a size of 1. Where strokes stand close
/// together it is less, so that the gaps between them stay open.
double boldness(PangoFont* font, u32 glyph);

}  // namespace kv
