#pragma once
// Asks the system which installed font shows a character.
#include <memory>
#include <string>

namespace engine {

class FontFace;

// The same Chinese characters are written a little differently in each.
enum class ChineseStyle : uint8_t { kSimplified, kTraditional, kJapanese, kKorean };

class FontFinder {
 public:
  // Another family, with a warning, when that one isn't installed. Throws std::runtime_error when there is no
  // font at all.
  static std::shared_ptr<FontFace> ForFamily(const std::string& family, bool bold);
  // None, with a warning for each script, when no font has it.
  static const std::shared_ptr<FontFace>& ForCharacter(char32_t character, bool bold, ChineseStyle style);
};

}  // namespace engine
