#pragma once
// Turns the content folder into the files that the app loads: "store", and two for each bundle.
#include <string>
#include <vector>

namespace author {

// Gives what is wrong with the sources; then nothing is written. The classes must have been added to Types before.
// Throws std::runtime_error when files can't be read or written.
std::vector<std::string> PackContent(const std::string& contentFolder, const std::string& outFolder);

}  // namespace author
