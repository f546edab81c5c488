/*
 * Lays out a dialog with a title, a close button and a list; the caller chooses the name of the
 * list and the note for when it has no rows, and sets the kind of row later.
 */
#include "arena/SportsListFrame.h"

#include "theme/DialogBackground.h"
#include "theme/EmptyNote.h"

namespace kv {

SportsListFrame::SportsListFrame(const std::string& title, const char* listName,
                                 const std::string& textWithoutRows)
    : Layout(1240, 900) {
    build({
        part<DialogBackground>(dialog3).filling(),
        part<DialogTitle>(title),
        part<List>()
            .as(list, listName)
            .at(60, 84)
            .sized(ROW.width, 756)
            .set(&List::setNote, std::make_shared<EmptyNote>(textWithoutRows))
            .set(&List::setGap, 8.0)
            .set(&List::setSelectable, false),
        part<C2DButton>(BtnClose).as(NAMED(btnClose)).anchored(CLOSE_CORNER),
    });
}

}  // namespace kv
