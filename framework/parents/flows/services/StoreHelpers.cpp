/*
 * Judges typed text by its form alone; whether an account or mailbox exists is not asked.
 */
#include "framework/parents/flows/services/StoreHelpers.h"

#include <algorithm>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelStore {

static bool IsLetterOrDigit(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}
static bool IsOfLocalPart(char c) {
  return IsLetterOrDigit(c) || std::string_view("!#$%&'*+/=?^_{|}~-`").find(c) != std::string_view::npos;
}

static bool IsLabel(const std::string& label) {
  // A hyphen may stand inside a label but not at its ends. The test for empty comes first because
  // front and back need a character.
  return !label.empty() && IsLetterOrDigit(label.front()) && IsLetterOrDigit(label.back()) &&
         std::ranges::all_of(label, [](char c) { return IsLetterOrDigit(c) || c == '-'; });
}

bool StoreHelpers::IsValidEmailAddress(std::string_view text) {
  // Splits at the first '@'; a second one ends up in a label and fails there. A domain of one
  // label, such as "mail", is refused.
  size_t at = text.find('@');
  if (at == std::string_view::npos) return false;
  auto isAtom = [](const std::string& atom) {
    return !atom.empty() && std::ranges::all_of(atom, &IsOfLocalPart);
  };
  std::vector<std::string> labels = Split(text.substr(at + 1), '.');
  return std::ranges::all_of(Split(text.substr(0, at), '.'), isAtom) && labels.size() > 1 &&
         std::ranges::all_of(labels, &IsLabel);
}

// Counts code points, not bytes: five letters "é" take ten bytes in UTF-8 and are still too short.
bool StoreHelpers::IsValidPassword(std::string_view text) { return Utf32(text).size() > 5; }

}  // namespace MirelStore
