#pragma once
// How the bytes of a content file become an asset, by the file's ending. Each area of the engine adds its
// own:
//   AssetKinds::Add<&Font::FromBytes>(".ttf");
#include <string>
#include <string_view>

#include "engine/core/SharedBytes.h"
#include "engine/core/Type.h"
#include "engine/scene/Asset.h"

namespace engine {

class AssetKinds {
 public:
  template <auto fromBytes>  // Ref<T> (*)(SharedBytes bytes), or of a std::string
  static void Add(const char* ending) {
    using T = std::remove_reference_t<decltype(*fromBytes(std::string()))>;
    Add(ending, {&TypeOf<T>(), [](SharedBytes bytes) -> Ref<Asset> {
                   if constexpr (std::is_invocable_v<decltype(fromBytes), SharedBytes>)
                     return fromBytes(std::move(bytes));
                   else
                     return fromBytes(std::move(bytes).Take());
                 }});
  }
  struct Kind {
    const Type* type;
    Ref<Asset> (*read)(SharedBytes bytes);  // may throw std::runtime_error
  };
  static void Add(const std::string& ending, const Kind& kind);
  static const Kind* Find(std::string_view ending);  // null when nobody reads such files
};

}  // namespace engine
