#include "platform/display/Font.h"

#include <fontconfig/fontconfig.h>
#include <iterator>
#include <pango/pangocairo.h>

#include "platform/base/Log.h"

namespace kv {

namespace {

// Latin and Vietnamese letters, Chinese characters, then signs that neither has.
constexpr const char* NORMAL = "Open Sans,WenQuanYi Micro Hei,DejaVu Sans";

struct FontName {
    const char *name, *families;
};
constexpr FontName FONT_NAMES[] = {
    {"Verdana", "DejaVu Sans,WenQuanYi Micro Hei"},
    {"KV_Xolonium", "Play,Open Sans,WenQuanYi Micro Hei,DejaVu Sans"},
    {"KV_POWER_NUM", "Bebas Neue,Open Sans,WenQuanYi Micro Hei,DejaVu Sans"},
};

// Only these files are taken.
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
        </acceptfont>
        <rejectfont><glob>*.*</glob></rejectfont>
    </selectfont>
</fontconfig>)";

bool isInstalled(FcConfig* config, const char* family) {
    FcPattern* wanted = FcPatternBuild(nullptr, FC_FAMILY, FcTypeString, family, nullptr);
    FcObjectSet* nothingElse = FcObjectSetBuild(FC_FAMILY, nullptr);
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
    for (const char* family : {"Open Sans", "WenQuanYi Micro Hei", "DejaVu Sans", "Play", "Bebas Neue"})
        if (!isInstalled(config, family)) logLine("The font {} is missing or damaged", family);
    // Without any of them, texts use whatever this machine has.
    if (FcConfigGetFonts(config, FcSetSystem)->nfont > 0) FcConfigSetCurrent(config);
    FcConfigDestroy(config);
}

PangoContext* makeContext() {
    chooseFonts();
    PangoContext* context = pango_font_map_create_context(pango_cairo_font_map_get_default());
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context, options);
    cairo_font_options_destroy(options);
    pango_context_set_round_glyph_positions(context, FALSE);
    pango_context_set_language(context, pango_language_from_string("zh-cn"));
    return context;
}

}  // namespace

const char* fontFamilies(const std::string& name) {
    for (const FontName& font : FONT_NAMES)
        if (name == font.name) return font.families;
    return NORMAL;
}

PangoContext* fontContext() {
    static PangoContext* const context = makeContext();
    return context;
}

bool isBold(PangoFont* font) {
    PangoFontDescription* const description = pango_font_describe(font);
    const bool isIt = pango_font_description_get_weight(description) >= PANGO_WEIGHT_SEMIBOLD;
    pango_font_description_free(description);
    return isIt;
}

}  // namespace kv
