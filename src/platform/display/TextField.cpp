/*
 * Editing behaviour shared by text inputs: focus, caret, selection by pointer and keys, and
 * changes to the text. Gaining the focus opens subscriptions to the stage's typed text, frames and
 * releases, and losing it ends them; whether the typing subscription is active is what counts as
 * being edited. Typing, pasting, cutting and erasing all go through one write, which filters the
 * new text, replaces the selection and then sends CHANGE. Moves of the caret and selection end in
 * a common step that reveals the caret, restarts its blinking and tells the stage where the player
 * types.
 */
#include "platform/display/TextField.h"

#include "platform/base/Utf8.h"
#include "platform/display/Clipboard.h"
#include "platform/display/Stage.h"

namespace kv {

namespace {
constexpr double BLINKS_AFTER = 530, STOPS_BLINKING = 10'000;  // milliseconds
constexpr double FAR = 1e5;
}  // namespace

TextField::TextField() {
    add(m_prompt);
    m_prompt->setColour({0xffffff, 0.45});
    setCursor(Cursor::TEXT);
    keep(on(EventType::FOCUS_IN, [this] { focusIn(); }));
    keep(on(EventType::FOCUS_OUT, [this] { focusOut(); }));
    // Leaving the stage ends editing as well. If FOCUS_OUT has already done so, the second call
    // returns at once.
    keep(on(EventType::REMOVED_FROM_STAGE, [this] { focusOut(); }));
    keep(on(EventType::PRESS, [this](Event& event) { press(event); }));
    keep(on(EventType::DOUBLE_TAP, [this](Event& event) { selectWord(event); }));
    keep(on(EventType::KEY_DOWN, [this](Event& event) { keyDown(event); }));
}

// A subclass has to call this before `setMargins`, which places the body and would otherwise find
// none.
void TextField::setBody(std::shared_ptr<Node> body) {
    m_body = body;
    add(std::move(body));
    setMargins(m_marginX, m_marginY);
}

void TextField::setText(std::string text) {
    m_text->setContent(std::move(text));
    m_prompt->setVisible(m_text->text().empty());
}

void TextField::setStyle(TextStyle style) {
    if (!takesLineFeeds()) style.verticalAlign = VerticalAlign::MIDDLE;
    m_text->setStyle(style);
    // The prompt takes over the whole style except its colour, which it keeps.
    style.colour = m_prompt->style().colour;
    m_prompt->setStyle(std::move(style));
}

void TextField::setFontSize(double size) {
    m_text->setFontSize(size);
    m_prompt->setFontSize(size);
}

void TextField::setAlign(TextAlign align) {
    m_text->setAlign(align);
    m_prompt->setAlign(align);
}

void TextField::setMargins(double horizontal, double vertical) {
    m_marginX = horizontal;
    m_marginY = vertical;
    const Anchors inside{.left = m_marginX, .right = m_marginX, .top = m_marginY, .bottom = m_marginY};
    m_prompt->setAnchors(inside);
    m_body->setAnchors(inside);
}

Rect TextField::inside() const {
    // A field narrower than its margins gets no room rather than a negative one: 20 wide with
    // margins of 12 gives 0, not -4.
    return {m_marginX, m_marginY, std::max(0.0, width() - 2 * m_marginX),
            std::max(0.0, height() - 2 * m_marginY)};
}

void TextField::select(std::size_t begin, std::size_t end) {
    m_text->select(begin, end);
    caretMoved();
}

// ---- the focus

void TextField::setEditable(bool editable) {
    m_editable = editable;
    setCursor(editable ? Cursor::TEXT : Cursor::BY_USE);
    if (!editable && isBeingEdited()) stage()->setFocus(nullptr);
}

void TextField::focusIn() {
    if (!stage() || !m_editable) return;
    // Has to come before `caretMoved` below, which does little while this subscription is
    // inactive.
    m_typing = stage()->textTyped.listen([this](const std::string& text, bool isComposed) {
        if (stage()->focus().get() != this) return;  // our window is hidden
        // Finished text clears the composition first, so that `write` doesn't add it beside its
        // own preview.
        m_text->setComposition(isComposed ? text : "");
        if (isComposed)
            caretMoved();
        else
            write(text);
    });
    m_blinking = stage()->frame.listen([this](double milliseconds) { blink(milliseconds); });
    m_releases = stage()->pointerReleased.listen([this](Event& event) { pointerReleased(event); });
    m_text->setSelectionShown(true);
    caretMoved();
}

void TextField::focusOut() {
    if (!isBeingEdited()) return;
    for (Subscription* each : {&m_typing, &m_blinking, &m_releases, &m_selecting})
        each->end();
    m_text->setComposition("");
    m_text->setCaretShown(false);
    m_text->setSelectionShown(false);
    m_prompt->setVisible(m_text->text().empty());
    invalidateLayout();  // a line that is too long shows its beginning again
}

// The caret is shown for the first 530 ms of each 1060 ms round: from 520 a frame of 16 ms leads
// to 536 and hides it, from 1050 one leads to 6 and shows it. After ten seconds without a move it
// stays shown.
void TextField::blink(double milliseconds) {
    m_unmoved += milliseconds;
    if (m_unmoved > STOPS_BLINKING) return m_text->setCaretShown(true);
    const bool wasShown = m_blinked < BLINKS_AFTER;
    m_blinked = std::fmod(m_blinked + milliseconds, 2 * BLINKS_AFTER);
    const bool isShown = m_blinked < BLINKS_AFTER;
    if (isShown != wasShown) m_text->setCaretShown(isShown);
}

void TextField::caretMoved() {
    // Stands before the return because the prompt must follow the text even when the field isn't
    // being edited.
    m_prompt->setVisible(m_text->text().empty());
    if (!isBeingEdited()) return;
    // Revealing may scroll the text, so it comes before the caret's place on the stage is worked
    // out.
    revealCaret();
    m_blinked = m_unmoved = 0;
    m_text->setCaretShown(true);
    stage()->setTypingPlace(m_text->stageMatrix().bounds(m_text->caretPlace()));
}

// ---- the pointer

void TextField::press(Event& event) {
    if (!stage() || !m_editable) return;
    const auto positionAt = [this](const Event& at) {
        return m_text->positionAt(m_text->toLocal(at.position));
    };
    const std::size_t pressed = positionAt(event);  // before the focus scrolls to where the caret was
    // Asked before the focus is set, since afterwards the field would count as being edited in any
    // case. Shift therefore extends a selection only in a field that already had the focus.
    const bool extends = event.shift && isBeingEdited();
    stage()->setFocus(shared_from_this());
    if (!isBeingEdited()) return;  // somebody minded
    select(extends ? m_text->anchor() : pressed, pressed);
    m_selecting = stage()->pointerMoved.listen([this, positionAt](Event& moved) {
        if (moved.touch != 0) return;
        select(m_text->anchor(), positionAt(moved));
        // Once something is selected the press is a drag, and no tap should follow. A press that
        // wavers without selecting anything can still become one.
        if (!selection().isEmpty()) stage()->cancelTap();
    });
    event.stop();  // a drag selects: whatever scrolls around us stays where it is
}

void TextField::selectWord(Event& event) {
    const std::size_t position = m_text->positionAt(m_text->toLocal(event.position));
    // Finds the end of the word first and steps back from there, so that both ends belong to the
    // same word.
    const std::size_t end = m_text->stepFrom(position, 1, true);
    select(m_text->stepFrom(end, -1, true), end);
}

void TextField::pointerReleased(const Event& event) {
    if (event.touch != 0) return;
    // The release that ends a selecting drag keeps the focus, even when it happens outside the
    // field. Any other release of the first touch outside gives the focus up.
    if (m_selecting.isActive()) return m_selecting.end();
    if (!contains(event.target.get())) stage()->setFocus(nullptr);
}

// ---- the keys

void TextField::keyDown(Event& event) {
    if (!isBeingEdited() || event.key == Key::BACK || event.key == Key::TAB) return;
    // While the field is edited, keys other than BACK and TAB stop here, including those it has no
    // use for and those pressed during a composition.
    event.stop();
    if (m_text->isComposing() || useShortcut(event)) return;
    if (const auto destination = destinationOf(event))
        return select(event.shift ? m_text->anchor() : *destination, *destination);
    if (event.key == Key::BACKSPACE) erase(-1, event.control);
    if (event.key == Key::DELETE) erase(1, event.control);
    if (event.key != Key::ENTER) return;
    if (takesLineFeeds())
        write("\n");
    else
        dispatch(EventType::ENTER);
}

bool TextField::useShortcut(const Event& event) {
    if (!event.control || event.key != Key::CHARACTER) return false;
    if (event.text == "a") selectAll();
    if (event.text == "c" || event.text == "x") copy();
    // The copy above has to come first, as this removes the selection. Secret text is neither
    // copied nor cut.
    if (event.text == "x" && !m_text->isSecret() && !selection().isEmpty()) write("");
    if (event.text == "v") write(clipboardText());
    // Any other character with control counts as used too, and does nothing.
    return true;
}

std::optional<std::size_t> TextField::destinationOf(const Event& event) const {
    const std::size_t caret = m_text->caret();
    // Without shift, an arrow leaves a selection at its near edge instead of taking a step: with
    // bytes 2 to 5 selected, LEFT goes to 2 and RIGHT to 5.
    const bool leavesSelection = !event.shift && !selection().isEmpty();
    const auto onThisLine = [&](double x) { return m_text->positionAt({x, m_text->caretPlace().y}); };
    switch (event.key) {
        case Key::LEFT:
            return leavesSelection ? selection().begin : m_text->stepFrom(caret, -1, event.control);
        case Key::RIGHT: return leavesSelection ? selection().end : m_text->stepFrom(caret, 1, event.control);
        case Key::UP: return m_text->lineFrom(caret, -1);
        case Key::DOWN: return m_text->lineFrom(caret, 1);
        case Key::HOME: return event.control ? 0 : onThisLine(-FAR);
        case Key::END: return event.control ? text().size() : onThisLine(FAR);
        default: return std::nullopt;
    }
}

void TextField::erase(int way, bool wholeWord) {
    // With nothing selected, the character or word beside the caret is selected and then removed
    // like any selection. Where the step leads nowhere the selection stays empty, and no CHANGE is
    // sent.
    if (selection().isEmpty())
        m_text->select(m_text->caret(), m_text->stepFrom(m_text->caret(), way, wholeWord));
    if (!selection().isEmpty()) write("");
}

void TextField::copy() const {
    const auto [begin, end] = selection();
    if (begin != end && !m_text->isSecret()) setClipboardText(text().substr(begin, end - begin));
}

std::string TextField::accepted(std::string_view text) const {
    const auto [begin, end] = selection();
    // The selection is about to be replaced, so its length is free again: with a limit of 10, a
    // text of 8 units and 3 of them selected, 5 are kept and 5 more fit.
    const std::size_t kept = utf16Length(this->text()) - utf16Length(this->text().substr(begin, end - begin));
    std::string all;
    for (Character next; !text.empty(); text.remove_prefix(next.bytes)) {
        next = firstCharacter(text);
        const bool isLineFeed = next.code == '\n' && takesLineFeeds();
        // A single line turns line feeds into spaces and drops other control characters, so a
        // pasted "\r\n" becomes one space. Where line feeds are taken, `m_allowed` isn't asked
        // about them.
        if (next.code == '\n' && !isLineFeed)
            all += ' ';
        else if (next.code < ' ' && !isLineFeed)
            continue;
        else if (!m_allowed || isLineFeed || m_allowed(next.code))
            all += text.substr(0, next.bytes);
    }
    // Code may have set more than the limit. Taking the smaller value keeps the unsigned
    // difference from wrapping round: 12 units kept with a limit of 10 leave room for 0.
    return std::string(cutToUtf16Length(all, m_maxLength - std::min(m_maxLength, kept)));
}

void TextField::write(std::string_view text) {
    const std::string fitting = accepted(validUtf8(text));
    // Empty text is a request to delete the selection. Text of which nothing was accepted changes
    // nothing: a letter typed over a selected "12" in a field for digits leaves the "12" and sends
    // no CHANGE.
    if (fitting.empty() && (selection().isEmpty() || !text.empty())) return caretMoved();
    m_text->replaceSelection(fitting);
    caretMoved();
    dispatch(EventType::CHANGE);
}

}  // namespace kv
