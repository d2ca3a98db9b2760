/*
 * Builds the texts of the assets that index the content, and a JSON map of the bundles. ListToys
 * and MakeAssetMaps work from the catalog's sources and return pairs of path and text, whereas
 * MakeBundleMap takes a stamp of each bundle in a folder. Maps hands them to the packer together
 * with the checks and listers from elsewhere.
 */
#include "tools/pack/Maps.h"

#include <filesystem>
#include <map>

#include "engine/content/Bundle.h"
#include "engine/content/ContentPath.h"
#include "framework/delivery/bundles/AssetBundleMap.h"
#include "tools/author/Catalog.h"
#include "tools/bodies/BodyTemplates.h"
#include "tools/pack/Screens.h"
#include "tools/pack/TextTables.h"
#include "tools/puppet/FlipBooks.h"

using author::Source;
using engine::ContentPath;
using Files = author::PackAdditions::Files;

static std::string Entry(const std::map<std::string, std::string>& fields) {
  std::string text = "- {";
  // The opening "- {" is three characters long, so a longer text already has a field and needs a
  // comma. The map sorts the fields by name.
  for (const auto& [name, value] : fields)
    text += (text.size() > 3 ? ", " : "") + name + ": \"" + value + "\"";
  return text + "}\n";
}

// The toys, in the order of the menu. A toy's folder is also its name, and that of its classes.
static Files ListToys(const author::Catalog& catalog) {
  std::string library = "class: ContentLibrary\ncontentInfo:\n", names = "class: SubmoduleMap\nelements:\n";
  for (const auto& menu : catalog.Sources()) {
    if (menu->path != "menu/Modules.asset") continue;
    for (const YAML::Node& toy : menu->text["menuModuleConfigs"]) {
      // A missing reference is read as an empty string instead of throwing, and each look-up
      // passes the source that holds the reference.
      const Source* module = catalog.Find(toy["menuModule"].as<std::string>(""), *menu);
      const Source* info =
          module ? catalog.Find(module->text["contentInfo"].as<std::string>(""), *module) : nullptr;
      if (!info) continue;  // whoever reads the menu says so
      // What stands before the first slash: Periodo/ContentInfo.asset gives Periodo.
      const std::string name = info->path.substr(0, info->path.find('/'));
      // The problem is only noted; the toy still gets its rows below. yaml-cpp counts lines from
      // zero, hence the 1.
      if (!std::filesystem::exists(catalog.Folder() + "/" + name + "/bundle.yaml"))
        catalog.problems.Add(menu->path, toy.Mark().line + 1,
                             name + " can't be opened: its folder needs a bundle.yaml, which may be empty.");
      library += "- /" + info->path + "\n";
      names += Entry({{"submoduleName", name},
                      {"submodulePath", "Content/" + name},
                      {"submoduleType", name + ".ContentInfo"}});
    }
  }
  return {{"settings/ContentLibrary.asset", library}, {"Resources/SubmoduleMap.asset", names}};
}

// Where each scene and each asset lies; and for each module, what its own short paths mean.
static Files MakeAssetMaps(const author::Catalog& catalog) {
  std::string scenes = "class: SceneMap\nvalues:\n", assets = "class: ResourceMap\nvalues:\n";
  std::map<std::string, std::string> scopes;
  for (const auto& source : catalog.Sources()) {
    // An asset in the store gets a ResourcePath and no bundle name; one in another pack gets the
    // bundle name and an empty ResourcePath. Scenes have no ResourcePath field at all.
    bool isScene = source->kind == Source::Kind::kScene, isInStore = source->PackName() == Source::kStore;
    std::string guid = source->guid.ToText(), path = ContentPath::ToAssetPath(source->packedPath);
    std::map<std::string, std::string> entry{
        {"AssetPath", path}, {"Guid", guid}, {"AssetBundleName", isInStore ? "" : source->PackName()}};
    if (!isScene)
      entry["ResourcePath"] = isInStore ? std::string(ContentPath::WithoutEnding(source->packedPath)) : "";
    (isScene ? scenes : assets) += Entry(entry);
    if (source->bundle.empty()) continue;
    // The 1 skips the slash after the bundle. With the bundle Periodo, Periodo/Scenes/Lab.scene
    // becomes Scenes/Lab.scene and then, seven characters shorter, Lab.scene.
    std::string name = source->path.substr(source->bundle.size() + 1);
    if (name.starts_with("Scenes/")) name = name.substr(7);
    // Naming the key is enough for std::map to create it, so a module that has only scenes gets
    // this file too.
    scopes[source->bundle + "/Resources/ScopedResourceMap.asset"];  // even if it's empty
    scopes[source->bundle +
           (isScene ? "/Resources/ScopedSceneMap.asset" : "/Resources/ScopedResourceMap.asset")] +=
        Entry({{"Guid", guid}, {"ScopedPath", name}});
  }
  Files files{{"Resources/SceneMap.asset", scenes}, {"Resources/ResourceMap.asset", assets}};
  for (const auto& [path, entries] : scopes)
    files.emplace_back(path, "class: ScopedAssetMap\nvalues:\n" + entries);
  return files;
}

// All bundles come with the app.
static Files MakeBundleMap(const std::string& folder, const std::vector<std::string>& bundles) {
  using namespace MirelCore;
  std::vector<AssetBundleMetadata> entries;
  for (const std::string& name : bundles) {
    engine::Bundle::Stamp stamp = engine::Bundle::StampOf(folder + "/" + name);
    // The values go by position, so their order has to follow that of AssetBundleMetadata.
    entries.push_back({name,
                       stamp.hash,
                       stamp.crc,
                       AssetBundleMetadata::GetVersionHash(stamp.hash, stamp.crc),
                       "",
                       stamp.size,
                       {AssetBundleAdaptorType::StreamingAssets},
                       true,
                       stamp.sha256});
  }
  return {{AssetBundleMap::FileName, AssetBundleMap({}, std::move(entries)).ToJsonString(true)}};
}

// The first group may change the catalog, as AddTextTables does when it adds files; the listers in
// the second leave it as it is and return files.
author::PackAdditions Maps() {
  return {{&AddTextTables, &CheckScreens},
          {&ListFlipBooks, &ListBodyTemplates, &ListToys, &MakeAssetMaps},
          &MakeBundleMap};
}
