#pragma once
// Turns the content folder into the files that the app loads: "store", and two for each bundle.
#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace author {

class Catalog;

// What is made of the rest instead of being written by hand. Each is a path and a text or bytes.
struct PackAdditions {
  std::vector<std::function<void(Catalog&)>> files;  // these come first
  using Files = std::vector<std::pair<std::string, std::string>>;
  std::vector<std::function<Files(const Catalog&)>> sources;  // each sees what those before it made
  // Whole files of the store, asked for once the bundles are written: (folder, their names).
  std::function<Files(const std::string&, const std::vector<std::string>&)> storeFiles;
};

// Gives what is wrong with the sources; then the files stay as they were. The classes must have been added to
// Types before. All open content is closed. Throws std::runtime_error when files can't be read or written.
std::vector<std::string> PackContent(const std::string& contentFolder, const std::string& outFolder,
                                     const PackAdditions& additions = {});

}  // namespace author
