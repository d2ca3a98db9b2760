#pragma once
#include <string>
#include <string_view>

namespace author {

// Both throw std::runtime_error with the file's name and the reason. Writing replaces the old file in one go.
std::string ReadWholeFile(const std::string& path);
void WriteWholeFile(const std::string& path, std::string_view bytes);

}  // namespace author
