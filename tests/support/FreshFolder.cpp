/*
 * Makes one temporary folder per process, on the first call of freshFolder(), and removes it with
 * its content when statics are destroyed.
 */
#include "support/FreshFolder.h"

#include <cstdlib>
#include <filesystem>

namespace kv {
namespace {

struct FreshFolder {
    std::string path = (std::filesystem::temp_directory_path() / "korvenhale-test-XXXXXX").string();

    FreshFolder() {
        // mkdtemp() puts the real name into path itself.
        if (!mkdtemp(path.data()) || setenv("TEST_TMPDIR", path.c_str(), true) != 0) std::abort();
    }
    ~FreshFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
};

[[maybe_unused]] const std::string& madeBeforeTheTests = freshFolder();

}  // namespace

const std::string& freshFolder() {
    // Being local, it is ready even for static initializers in other files.
    static const FreshFolder folder;
    return folder.path;
}

}  // namespace kv
