#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "platform/display/List.h"
#include "player/PendingAnswer.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"
#include "theme/Labels.h"

namespace kv {

/// Whose prepaid cards are taken. The server knows them by their codes.
struct ChargeCardType {
    const char *code, *name;

    /// Sorted by code.
    static const std::vector<ChargeCardType>& getChargeCardType();
};

/// An issuer to choose. A tap is told as "renderClick", with the issuer.
class ChargeCardTypeRender : public RowOf<ChargeCardType> {
public:
    static constexpr const char* RENDER_CLICK = "renderClick";
    ChargeCardTypeRender();

protected:
    void show(const ChargeCardType& issuer) override;

private:
    std::shared_ptr<TextLabel> lblCardType;
    ChargeCardType m_issuer{};
};

class ChargeCardFrame : public Layout {
public:
    ChargeCardFrame();
    std::shared_ptr<C2DButton> btnClose, btnCancel, btnConfirm, btnCardType;
    std::shared_ptr<Label> lblCardType;
    std::shared_ptr<Node> grpCardType;
    std::shared_ptr<List> lstCardType;
    std::shared_ptr<InputField> txtCardNum, txtCardPwd;
};

/// Buys diamonds with a prepaid phone card. The server looks at the card, and says what it thinks of it.
class ChargeCardView : public CModalWindow, public IBack {
public:
    ChargeCardView();
    void back() override { closeSelf(); }

private:
    void clearForm();
    void choose(const ChargeCardType& issuer);
    void send();

    std::shared_ptr<ChargeCardFrame> m_frame = std::make_shared<ChargeCardFrame>();
    std::string m_issuer;
    PendingAnswer m_payment;
};

}  // namespace kv
