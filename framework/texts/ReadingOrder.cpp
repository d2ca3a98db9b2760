/*
 * Puts the right-to-left mark before the text and after each newline; empty text stays empty.
 */
#include "framework/texts/ReadingOrder.h"

#include "engine/core/Text.h"

namespace MirelLocalization {

std::string ReadFromRight(const std::string& text) {
  return text.empty() ? text
                      : kRightToLeftMark + engine::Replace(text, "\n", std::string("\n") + kRightToLeftMark);
}

}  // namespace MirelLocalization
