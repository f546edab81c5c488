/*
 * Tells the kind of device by looking for a word, in exactly this case, in its system text;
 * without "iPhone" it is called "android".
 */
#include "core/GameDefine.h"

#include "platform/io/Device.h"

namespace kv {

namespace {
bool systemTextHas(const char* word) {
    return device().facts.systemText.find(word) != std::string::npos;
}
}  // namespace

bool CCapabilities::isIos() {
    return systemTextHas("iPhone");
}
bool CCapabilities::isAndroid() {
    return systemTextHas("Linux");
}
const char* CCapabilities::getOsString() {
    return isIos() ? "ios" : "android";
}

}  // namespace kv
