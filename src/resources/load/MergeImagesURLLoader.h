#pragma once

#include "resources/load/CLoader.h"

namespace kv {

/// Loads a picture that holds many small ones of the same size, such as digits, and cuts it up, row by row.
class MergeImagesURLLoader {
public:
    MergeImagesURLLoader();

    void load(const std::string& address, int cellWidth, int cellHeight);
    /// The size of the cells follows from their number in a row and in a column.
    void loadUnknowSizeImage(const std::string& address, int columns, int rows);
    void release() { m_cells.clear(); }

    Signal<> loadComplete;
    /// There is no such picture.
    Signal<> loadFail;

    const std::vector<Image>& bitmapDataList() const { return m_cells; }

private:
    void cut();

    CUrlLoader m_file;
    CLoader m_picture;
    int m_cellWidth = 0, m_cellHeight = 0;
    int m_columns = 0, m_rows = 0;  ///< 0 when the size of the cells is known
    std::vector<Image> m_cells;
    Subscriptions m_subscriptions;
};

}  // namespace kv
