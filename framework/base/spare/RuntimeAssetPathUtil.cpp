#include "framework/base/spare/RuntimeAssetPathUtil.h"

#include <algorithm>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelUtils {

static std::string TrimUnderscores(const std::string& text) {
  size_t first = text.find_first_not_of('_');
  return first == std::string::npos ? std::string()
                                    : text.substr(first, text.find_last_not_of('_') - first + 1);
}

std::string RuntimeAssetPathUtil::GetValidNameFromText(std::string_view text, int maxLength) {
  std::string name = Replace(Replace(Trim(text), " ", "_"), "’", "'");
  std::erase_if(name, [](char c) { return std::string_view(",?.!").find(c) != std::string_view::npos; });
  name = TrimUnderscores(name);
  name.erase(std::unique(name.begin(), name.end(), [](char a, char b) { return a == '_' && b == '_'; }),
             name.end());
  std::erase_if(name, [](char c) { return c == '/' || c < ' ' || c > '~'; });
  size_t length = static_cast<size_t>(std::max(maxLength, 0));
  return name.size() > length ? TrimUnderscores(name.substr(0, length)) : name;
}

}  // namespace MirelUtils
