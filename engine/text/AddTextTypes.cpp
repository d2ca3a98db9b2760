#include "engine/text/AddTextTypes.h"

#include "engine/content/Resources.h"
#include "engine/text/Font.h"
#include "engine/text/TextMesh.h"

namespace engine {

void AddTextTypes() {
  Types::Add<TextMesh>("TextMesh");
  for (const char* ending : {".ttf", ".otf"})
    AssetKinds::Add(ending, [](const std::string&, std::string bytes) -> Ref<Asset> {
      return Font::FromBytes(std::move(bytes));
    });
}

}  // namespace engine
