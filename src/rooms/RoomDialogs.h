#pragma once

#include "core/CModalWindow.h"
#include "core/LifeCycle.h"
#include "match/RoomModel.h"
#include "platform/display/Layout.h"
#include "theme/C2DButton.h"
#include "theme/Fields.h"
#include "theme/Labels.h"

namespace kv {

/// A field for room numbers and passwords: digits, and no more of them than the server can take.
class NumberField : public InputField {
public:
    NumberField();
    /// 0 for an empty field.
    u32 number() const;
};

class CreatePvpRoomFrame : public Layout {
public:
    CreatePvpRoomFrame();
    std::shared_ptr<C2DButton> btnLadder, btnFree, btnCreateRoom, btnClose;
    std::shared_ptr<TextLabel> lblDesc;
};

class FindRoomFrame : public Layout {
public:
    FindRoomFrame();
    std::shared_ptr<NumberField> txtRoomId, txtPassword;
    std::shared_ptr<C2DButton> btnConfirm, btnClose;
};

class EnterPasswordFrame : public Layout {
public:
    EnterPasswordFrame();
    std::shared_ptr<NumberField> txtPassword;
    std::shared_ptr<C2DButton> btnConfirm, btnClose;
    std::shared_ptr<Label> lblStart;
};

/// Opens a ladder or a free room, which is named after the player.
class CreatePvpRoomView : public CModalWindow, public IBack {
public:
    CreatePvpRoomView();
    void back() override { closeSelf(); }

private:
    void select(i32 roomType);
    void create();

    std::shared_ptr<CreatePvpRoomFrame> m_frame = std::make_shared<CreatePvpRoomFrame>();
    i32 m_selectRoomType = 0;
};

/// Joins a room by its number.
class FindRoomView : public CModalWindow, public IBack {
public:
    FindRoomView();
    void back() override { closeSelf(); }

private:
    void confirm();

    std::shared_ptr<FindRoomFrame> m_frame = std::make_shared<FindRoomFrame>();
};

/// A window with a password.
class RoomPasswordView : public CModalWindow, public IBack {
public:
    void back() override { closeSelf(); }

protected:
    RoomPasswordView();
    virtual void confirm() = 0;

    std::shared_ptr<EnterPasswordFrame> m_frame = std::make_shared<EnterPasswordFrame>();
};

/// Joins a locked room of the hall.
class EnterRoomPasswordView : public RoomPasswordView {
public:
    explicit EnterRoomPasswordView(const HallRoomStruct& room) : m_roomInfo(room) {}

private:
    void confirm() override;

    HallRoomStruct m_roomInfo;
};

/// Locks the player's room, or opens it again.
class SetRoomPasswordView : public RoomPasswordView {
public:
    SetRoomPasswordView();

private:
    void confirm() override;
};

}  // namespace kv
