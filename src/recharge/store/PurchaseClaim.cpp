/*
 * Turns a paid purchase into the signed form fields that go to the server. The fields are
 * collected first; then signatureOf joins some of their values with the purchase code and hashes
 * the text with MD5, and the result joins the same form. The Base64 helper stands apart from this.
 */
#include "recharge/store/PurchaseClaim.h"

#include <array>
#include <fmt/format.h>
#include <openssl/evp.h>

#include "core/PurchaseSettings.h"
#include "player/CharModel.h"
#include "shell/LoginModel.h"

namespace kv {

namespace {

std::string md5(const std::string& text) {
    std::array<unsigned char, EVP_MAX_MD_SIZE> digest{};
    unsigned int length = 0;
    EVP_Digest(text.data(), text.size(), digest.data(), &length, EVP_md5(), nullptr);
    std::string digits;
    for (unsigned int i = 0; i < length; ++i)
        digits += fmt::format("{:02x}", digest[i]);
    return digits;
}

}  // namespace

std::string inBase64(const std::string& text) {
    // Four characters for each begun group of three bytes, and one for the zero that
    // EVP_EncodeBlock writes at the end. Four bytes need (4 + 2) / 3 * 4 + 1 = 9; the call returns
    // 8, and the resize drops the zero.
    std::string encoded((text.size() + 2) / 3 * 4 + 1, '\0');
    const int length =
        EVP_EncodeBlock(reinterpret_cast<unsigned char*>(encoded.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size()));
    encoded.resize(static_cast<std::size_t>(length));
    return encoded;
}

std::string signatureOf(const FetchRequest::Fields& form, const std::string& purchaseCode) {
    std::string signedText;
    // This list sets the order of the signed values, whatever their order in the form. A field it
    // doesn't name, such as os, has no part in the signature.
    for (const char* name : {"id", "money", "cash", "receipt", "char", "sid"})
        for (const auto& [field, value] : form)
            if (field == name) signedText += value;
    return md5(signedText + purchaseCode);
}

FetchRequest::Fields PurchaseClaim::form() const {
    FetchRequest::Fields fields = {{"id", id},
                                   {"money", fmt::format("{}", money)},
                                   {"cash", fmt::to_string(cash)},
                                   {"receipt", receipt},
                                   {"char", CharModel::getInstance().charUuid()},
                                   {"sid", fmt::to_string(LoginModel::getInstance().regionId)}};
    fields.emplace_back("sign", signatureOf(fields, PurchaseSettings::purchaseCode));
    if (!os.empty()) fields.emplace_back("os", os);
    return fields;
}

}  // namespace kv
