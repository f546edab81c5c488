/*
 * Chains two loaders: the bytes of the file are decrypted, decoded as a picture and then cut into
 * cells. A failure of either loader ends in `loadFail`.
 */
#include "resources/load/MergeImagesURLLoader.h"

#include "core/DecryptTool.h"
#include "core/GUITools.h"

namespace kv {

MergeImagesURLLoader::MergeImagesURLLoader() {
    m_subscriptions +=
        m_file.complete.listen([this] { m_picture.loadBytes(DecryptTool::decryptBytes(m_file.takeData())); });
    m_subscriptions += m_picture.complete.listen([this] { cut(); });
    m_subscriptions += m_file.LOAD_ERROR.listen([this] { loadFail.send(); });
    m_subscriptions += m_picture.LOAD_ERROR.listen([this] { loadFail.send(); });
}

void MergeImagesURLLoader::load(const std::string& address, int cellWidth, int cellHeight) {
    m_cellWidth = cellWidth;
    m_cellHeight = cellHeight;
    m_columns = m_rows = 0;
    m_file.load({.address = address});
}

void MergeImagesURLLoader::loadUnknowSizeImage(const std::string& address, int columns, int rows) {
    load(address, 0, 0);
    // Set after `load`, which zeroes them. They are not read before `cut`, when the picture is
    // there.
    m_columns = columns;
    m_rows = rows;
}

void MergeImagesURLLoader::cut() {
    const auto& picture = m_picture.content();
    if (m_columns > 0 && m_rows > 0) {
        // Whole division: 105 pixels in 10 columns make cells of 10, and 5 pixels are left over.
        m_cellWidth = picture->width() / m_columns;
        m_cellHeight = picture->height() / m_rows;
    }
    m_cells = CBitmapUtil::splitBitmap(picture, m_cellWidth, m_cellHeight);
    loadComplete.send();
}

}  // namespace kv
