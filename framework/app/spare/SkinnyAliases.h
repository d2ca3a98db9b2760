/*
 * Describes links to content folders as an asset that holds a list of records. The records keep
 * relative paths, and the absolute forms are built on demand from the place of the packaged data.
 * Nothing here creates a link or checks that one exists.
 */
#pragma once
// Which folders of content are linked into the project, for tools that make the links.
#include <filesystem>
#include <string>
#include <vector>

#include "engine/content/Resources.h"
#include "engine/core/Fields.h"
#include "engine/device/Application.h"

namespace VornaletApp {

struct SkinnyAlias {
  std::string ContentName, ContentPath, LinkPath;  // from the project's folder
  void Fields(engine::FieldVisitor& f) {
    f("ContentName", ContentName), f("ContentPath", ContentPath), f("LinkPath", LinkPath);
  }
  std::string AbsoluteContentPath() const;
  // LinkPath "Assets/Toys" and ContentName "Poplift" give "Assets/Toys/Poplift".
  std::string SymlinkFilePath() const { return std::filesystem::path(LinkPath) / ContentName; }
  std::string AbsoluteSymlinkFilePath() const;
};

class SkinnyAliases : public engine::Asset {
 public:
  static constexpr const char* AssetPath = "Assets/Project/Resources/SkinnyAliases.asset";
  void Fields(engine::FieldVisitor& f) override { f("m_AllSkinnyAliases", m_AllSkinnyAliases); }
  const std::vector<SkinnyAlias>& AllSkinnyAliases() const { return m_AllSkinnyAliases; }

  static engine::Ref<SkinnyAliases> Instance() {
    // The name is that of the file in AssetPath, without folder and extension.
    return engine::Resources::Load<SkinnyAliases>("SkinnyAliases");
  }
  static std::string ProjectPath() {
    // Goes up two levels: "/work/Game/Assets/Packed" gives "/work/Game".
    return std::filesystem::path(engine::Application::Where().packaged).parent_path().parent_path();
  }

 private:
  std::vector<SkinnyAlias> m_AllSkinnyAliases;
};

inline std::string SkinnyAlias::AbsoluteContentPath() const {
  // The stored path must be relative, since joining with an absolute one would drop the project's
  // folder.
  return std::filesystem::path(SkinnyAliases::ProjectPath()) / ContentPath;
}
inline std::string SkinnyAlias::AbsoluteSymlinkFilePath() const {
  return std::filesystem::path(SkinnyAliases::ProjectPath()) / SymlinkFilePath();
}

}  // namespace VornaletApp
