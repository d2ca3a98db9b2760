/*
 * Turns dotted text into a list of numbers, so "1.2.3" becomes 1, 2, 3, and throws on anything
 * malformed.
 */
#include "framework/base/spare/OptionalPackage.h"

#include <limits>
#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelCore {

PackageVersion ParsePackageVersion(std::string_view text) {
  PackageVersion version;
  for (const std::string& part : Split(text, '.')) {
    // Parsed in 64 bits so that a number too large for int is refused here instead of being cut by
    // the cast below.
    int64_t number = -1;
    if (!ParseInt(part, number) || number < 0 || number > std::numeric_limits<int>::max())
      throw std::invalid_argument("\"" + std::string(text) + "\" is no version of a package.");
    version.push_back(static_cast<int>(number));
  }
  if (version.size() < 2 || version.size() > 4)
    throw std::invalid_argument("A package's version has two to four numbers, not \"" + std::string(text) +
                                "\".");
  return version;
}

}  // namespace MirelCore
