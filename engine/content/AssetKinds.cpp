/*
 * Keeps one table from file endings, dot included, to the functions that read such files; Add
 * fills it and Find asks it.
 */
#include "engine/content/AssetKinds.h"

#include <map>

namespace engine {

// Built at the first call, so Add works even while other statics are still being set up.
// `std::less<>` lets Find search with a string_view without making a string.
static std::map<std::string, AssetKinds::Kind, std::less<>>& Kinds() {
  static const AssetKinds::Kind text{&TypeOf<TextAsset>(), [](SharedBytes bytes) -> Ref<Asset> {
                                       return MakeAsset<TextAsset>(std::move(bytes).Take());
                                     }};
  static std::map<std::string, AssetKinds::Kind, std::less<>> kinds{
      {".txt", text}, {".json", text}, {".bytes", text}};
  return kinds;
}

// A second reader for the same ending replaces the first.
void AssetKinds::Add(const std::string& ending, const Kind& kind) { Kinds().insert_or_assign(ending, kind); }

const AssetKinds::Kind* AssetKinds::Find(std::string_view ending) {
  auto found = Kinds().find(ending);
  return found == Kinds().end() ? nullptr : &found->second;
}

}  // namespace engine
