#pragma once
#include <string>
#include <string_view>

namespace MirelUtils {

class RuntimeAssetPathUtil {
 public:
  // A name for an asset or a file from a text that people read: "Cat's_Big_Day" from "Cat’s Big, Day!".
  static std::string GetValidNameFromText(std::string_view text, int maxLength);
};

}  // namespace MirelUtils
