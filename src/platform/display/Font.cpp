/*
 * Sets up the fonts that texts are laid out with, and measures single fonts and letters. The first
 * call of fontContext() loads a fontconfig configuration with a fixed list of font files, makes it
 * the current one if it finds any font, and creates the Pango context that later calls share. The
 * remaining functions take a font that was already chosen and tell whether it has pictures,
 * whether it is bold, and how far apart its letters may be drawn twice.
 */
#include "platform/display/Font.h"

#include <algorithm>
#include <fontconfig/fontconfig.h>
#include <hb-ot.h>
#include <pango/pangocairo.h>
#include <unordered_map>
#include <vector>

#include "platform/base/Log.h"

namespace kv {

namespace {

// Latin and Vietnamese letters, Chinese characters, then signs that neither has.
constexpr const char* NORMAL = "Open Sans,WenQuanYi Micro Hei,DejaVu Sans";

struct FontName {
    const char *name, *families;
};
// The order within a list matters: a later family is for characters that the earlier ones lack.
// Names are compared exactly, and one that is not listed here gets NORMAL.
constexpr FontName FONT_NAMES[] = {
    {"Verdana", "DejaVu Sans,WenQuanYi Micro Hei"},
    {"KV_Xolonium", "Play,Open Sans,WenQuanYi Micro Hei,DejaVu Sans"},
    {"KV_POWER_NUM", "Bebas Neue,Open Sans,WenQuanYi Micro Hei,DejaVu Sans"},
};

// Only these files are taken. Fonts of pictures have a size of their own, and are scaled to that of the text.
constexpr const char* CONFIGURATION = R"(<?xml version="1.0"?>
<fontconfig>
    <dir>/usr/share/fonts</dir>
    <cachedir>/var/cache/fontconfig</cachedir>
    <cachedir prefix="xdg">fontconfig</cachedir>
    <selectfont>
        <acceptfont>
            <glob>*/OpenSans-Regular.ttf</glob>
            <glob>*/OpenSans-Bold.ttf</glob>
            <glob>*/wqy-microhei.ttc</glob>
            <glob>*/DejaVuSans.ttf</glob>
            <glob>*/DejaVuSans-Bold.ttf</glob>
            <glob>*/Play-Regular.ttf</glob>
            <glob>*/Play-Bold.ttf</glob>
            <glob>*/BebasNeue-Regular.otf</glob>
            <glob>*/BebasNeue-Bold.otf</glob>
            <glob>*/NotoColorEmoji.ttf</glob>
        </acceptfont>
        <rejectfont><glob>*.*</glob></rejectfont>
    </selectfont>
    <include>/usr/share/fontconfig/conf.avail/10-scale-bitmap-fonts.conf</include>
    <alias binding="same"><family>emoji</family><prefer><family>Noto Color Emoji</family></prefer></alias>
</fontconfig>)";

bool isInstalled(FcConfig* config, const char* family) {
    FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, nullptr);
    FcObjectSet* nothingElse = FcObjectSetBuild(FC_FAMILY, nullptr);
    // Listing gives only fonts that really have this family, where matching would come up with a
    // substitute.
    FcFontSet* found = FcFontList(config, wanted, nothingElse);
    const bool isAny = found && found->nfont > 0;
    if (found) FcFontSetDestroy(found);
    FcObjectSetDestroy(nothingElse);
    FcPatternDestroy(wanted);
    return isAny;
}

void chooseFonts() {
    FcConfig* config = FcConfigCreate();
    FcConfigParseAndLoadFromMemory(config, reinterpret_cast<const FcChar8*>(CONFIGURATION), FcTrue);
    FcConfigBuildFonts(config);
    for (const char* family :
         {"Open Sans", "WenQuanYi Micro Hei", "DejaVu Sans", "Play", "Bebas Neue", "Noto Color Emoji"})
        if (!isInstalled(config, family)) logLine("The font {} is missing or damaged", family);
    // Without any of them, texts use whatever this machine has.
    if (FcConfigGetFonts(config, FcSetSystem)->nfont > 0) FcConfigSetCurrent(config);
    // Gives up our own reference; a configuration that has become the current one is still held by
    // fontconfig.
    FcConfigDestroy(config);
}

PangoContext* makeContext() {
    // Has to come before the font map is used, which looks for fonts in the configuration that is
    // current.
    chooseFonts();
    PangoContext* context = pango_font_map_create_context(pango_cairo_font_map_get_default());
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    // Hinting would fit letters and their widths to whole pixels, so that a text would not simply
    // scale with its size.
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context, FALSE);
    // Chinese and Japanese share characters but draw some of them differently; the language asks
    // for the Chinese shapes.
    pango_context_set_language(context, pango_language_from_string("zh-cn"));
    return context;
}

/// The narrowest gaps between the strokes of a letter, measured from left to right, for a size of 1.
double narrowGap(PangoFont* font, PangoGlyph glyph) {
    constexpr int SIZE = 48, WIDTH = SIZE * 5 / 4, HEIGHT = SIZE * 3 / 2, BASELINE = SIZE * 5 / 4;
    constexpr u8 INK = 230;
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_A8, WIDTH, HEIGHT);
    cairo_t* cairo = cairo_create(surface);
    cairo_set_scaled_font(cairo, pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font)));
    // Replaces the size that came with the scaled font, so that the measure is the same whatever
    // size the text has.
    cairo_set_font_size(cairo, SIZE);
    const cairo_glyph_t letter{glyph, SIZE / 8.0, BASELINE};
    cairo_show_glyphs(cairo, &letter, 1);
    cairo_surface_flush(surface);

    const u8* row = cairo_image_surface_get_data(surface);
    std::vector<double> gaps;  // the narrowest one of each row, in pixels
    for (int y = 0; y < HEIGHT; ++y, row += cairo_image_surface_get_stride(surface)) {
        // The gap starts out as wide as can be, so that the blank before the first stroke does not
        // count. The blank behind the last one is never compared, as only a stroke closes a gap. A
        // row without ink keeps SIZE.
        double narrowest = SIZE, gap = SIZE;
        for (int x = 0; x < WIDTH; ++x) {
            if (row[x] < INK) {
                // A pixel that is partly covered counts with its free share. Between two strokes,
                // a value of 51 and an empty pixel make 0.8 + 1 = 1.8 pixels, which is 0.0375 for
                // a size of 1.
                gap += 1 - row[x] / 255.0;
                continue;
            }
            if (gap > 0) narrowest = std::min(narrowest, gap);
            gap = 0;
        }
        gaps.push_back(narrowest);
    }
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
    // A few rows may fill in: that is how strokes meet.
    constexpr int ROWS = SIZE / 8;
    // Puts the seventh narrowest of the 72 rows in its place, so the six narrowest are passed
    // over.
    std::ranges::nth_element(gaps, gaps.begin() + ROWS);
    return gaps[ROWS] / SIZE;
}

}  // namespace

const char* fontFamilies(const std::string& name) {
    for (const FontName& font : FONT_NAMES)
        if (name == font.name) return font.families;
    return NORMAL;
}

PangoContext* fontContext() {
    // Made at the first call and kept until the program ends; callers do not own it.
    static PangoContext* const context = makeContext();
    return context;
}

bool hasPictures(PangoFont* font) {
    return hb_ot_color_has_png(hb_font_get_face(pango_font_get_hb_font(font)));
}

bool isBold(PangoFont* font) {
    PangoFontDescription* const description = pango_font_describe(font);
    const bool isIt = pango_font_description_get_weight(description) >= PANGO_WEIGHT_SEMIBOLD;
    pango_font_description_free(description);
    return isIt;
}

double boldness(PangoFont* font, u32 glyph) {
    constexpr double MOST = 1.0 / 22, LEAST = 1.0 / 80, STAYS_OPEN = 1.0 / 80;
    static std::unordered_map<u32, double> known;  // of the one font that needs it
    const auto [place, isNew] = known.try_emplace(glyph);
    // A gap of 0.0375 leaves 0.025 once STAYS_OPEN is taken off. A gap of 0.1 would leave 0.0875
    // and is held to MOST, and a closed one still gets LEAST. Drawing a letter to measure it is
    // slow, so it happens once per glyph; the number of the glyph is the whole key, and a second
    // font would get the values of the first.
    if (isNew) place->second = std::clamp(narrowGap(font, glyph) - STAYS_OPEN, LEAST, MOST);
    return place->second;
}

}  // namespace kv
