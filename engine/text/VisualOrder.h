#pragma once
// For texts that are made ready to be seen before they are laid out.
#include <string>
#include <string_view>

namespace engine {

// Arabic and Hebrew lines from left to right, as they are seen, with Arabic letters in the shapes that they
// have in their words. Vowel marks and digits stay as they are, and rich-text tags stay around their words.
// Lines without such letters don't change. Layout() draws the result as it is.
std::string ToVisualOrder(std::string_view text);

}  // namespace engine
