/*
 * Reads Pictures.yaml in the folders that have pictures and finds the settings for one picture.
 * They build up in layers: the defaults, the folder's "all", then the picture's own part, which
 * starts as a copy of the folder's. Of() looks for the picture first, then for its folder.
 */
#include "tools/author/PictureSettings.h"

#include <filesystem>
#include <set>

#include "engine/content/ContentPath.h"
#include "tools/author/FieldCompiler.h"

namespace author {

using engine::ContentPath;

// "UI/Panel.svg" gives "UI/"; without a slash, npos + 1 is 0 and the result is empty.
static std::string FolderOf(const std::string& path) { return path.substr(0, path.rfind('/') + 1); }

AllPictureSettings::AllPictureSettings(const Catalog& catalog) {
  std::set<std::string> folders, pictures;
  for (const auto& source : catalog.Sources())
    if (source->kind == Source::Kind::kPicture) {
      folders.insert(FolderOf(source->path));
      pictures.insert(std::string(ContentPath::WithoutEnding(source->path)));
    }
  for (const std::string& folder : folders) {
    Source file;
    file.path = folder + "Pictures.yaml";
    if (!std::filesystem::exists(catalog.Folder() + "/" + file.path)) continue;
    catalog.ReadText(file);
    FieldCompiler fields(catalog, file);
    // Compiled ahead of the loop, so "all" counts for named pictures wherever it stands in the
    // file.
    if (const YAML::Node all = std::as_const(file.text)["all"]) fields.Compile(all, settings_[folder]);
    for (const auto& part : file.text) {
      std::string name = part.first.Scalar(), path = folder + name;
      if (name == "all") continue;
      if (!pictures.contains(path))
        catalog.problems.Add(file.path, part.first.Mark().line + 1, "There is no picture " + name + ".");
      fields.Compile(part.second, settings_[path] = settings_[folder]);
    }
  }
}

const PictureSettings& AllPictureSettings::Of(const Source& picture) const {
  static const PictureSettings usual;
  auto found = settings_.find(std::string(ContentPath::WithoutEnding(picture.path)));
  if (found == settings_.end()) found = settings_.find(FolderOf(picture.path));
  return found == settings_.end() ? usual : found->second;
}

}  // namespace author
