/*
 * Writes a template as YAML text for each catalog asset whose class is exactly the body class. The
 * bone and socket lines come from the asset or its nearest base, become a skeleton, and are then
 * written as a renderer and a tree of named objects. A figure that fails is reported as a problem
 * and gets no template, while the others go on.
 */
#include "tools/bodies/BodyTemplates.h"

#include <stdexcept>

#include "engine/content/ContentPath.h"
#include "engine/core/Text.h"
#include "toolkit/bodies/Body.h"
#include "tools/author/Catalog.h"
#include "tools/author/Items.h"

using author::Catalog;
using author::Source;
using engine::Format;
using engine::Vector3;
using Toolkit::BodyBuild::BodyText;
using Toolkit::BodyBuild::Skeleton;

namespace {

// A list of the figure, or of the one that it begins as a copy of.
std::vector<BodyText::Line> LinesOf(const Catalog& catalog, const Source* source, const char* list) {
  // The nearest list replaces those further down, even when it is empty. Each list is looked up on
  // its own, so a figure can have its own sockets and its base's bones. The depth limit ends a
  // circle of bases.
  std::vector<BodyText::Line> lines;
  for (int depth = 0; source && depth < 20; ++depth) {
    const YAML::Node& text = source->text;
    if (text[list]) {
      for (const YAML::Node& item : author::Items(text[list])) lines.push_back({item.Scalar()});
      break;
    }
    source = text["base"] ? catalog.Find(text["base"].Scalar(), *source) : nullptr;
  }
  return lines;
}

class TemplateText {
 public:
  // The renderer names its bones by path, in the skeleton's order, and AddBelow then nests objects
  // under the same names. Both must agree, or the paths lead nowhere.
  TemplateText(const Skeleton& skeleton, const std::string& mesh) : skeleton_(skeleton) {
    text_ = "SkinnedMeshRenderer:\n  mesh: /" + mesh + "\n  materials: /bodies/Soft.mat\n  bones:\n";
    for (size_t i = 0; i < skeleton_.Bones().size(); ++i)
      text_ += "  - \"" + PathOf(static_cast<int>(i)) + "\"\n";
    AddBelow(-1, Vector3(), "");
  }
  const std::string& Text() const { return text_; }

 private:
  std::string PathOf(int bone) const {
    const Skeleton::Bone& it = skeleton_.Bones()[bone];
    return it.parent < 0 ? it.name : PathOf(it.parent) + "/" + it.name;
  }

  // Each level is indented by four: a name stands at indent + 2, its position and its own children
  // at indent + 4.
  void AddBelow(int parent, const Vector3& origin, const std::string& indent) {
    std::string children = indent + "children:\n";
    bool first = true;
    auto add = [&](const std::string& name, const Vector3& at) {
      // The key is written with the first child only, so a bone without children gets no empty
      // "children:".
      if (std::exchange(first, false)) text_ += children;
      // Skeleton places are measured from the figure, template positions from the parent: a bone
      // at height 1.5 below one at 1 gets 0.5.
      Vector3 place = at - origin;
      text_ += indent + "  \"" + name + "\":\n" + indent +
               Format("    position: [{0}, {1}, {2}]\n", place.x, place.y, place.z);
    };
    for (int i = 0; i < static_cast<int>(skeleton_.Bones().size()); ++i) {
      const Skeleton::Bone& bone = skeleton_.Bones()[i];
      if (bone.parent != parent) continue;
      add(bone.name, bone.at);
      AddBelow(i, bone.at, indent + "    ");
    }
    for (const Skeleton::Socket& socket : skeleton_.Sockets()) {
      if (parent < 0 || socket.bone != parent) continue;
      add(socket.name, socket.at);
      const Vector3& turn = socket.turn;
      // This continues the entry that add has just begun, so nothing may be written between them.
      text_ += indent + Format("    rotation: [{0}, {1}, {2}]\n", turn.x, turn.y, turn.z);
      if (socket.size != 1) text_ += indent + Format("    scale: {0}\n", socket.size);
    }
  }

  const Skeleton& skeleton_;
  std::string text_;
};

}  // namespace

author::PackAdditions::Files ListBodyTemplates(const Catalog& catalog) {
  const engine::Type* body = engine::Types::Find("Toolkit.Body");
  author::PackAdditions::Files files;
  for (const auto& source : catalog.Sources()) {
    if (source->kind != Source::Kind::kAsset || catalog.ClassOf(*source) != body) continue;
    BodyText text;
    text.bones = LinesOf(catalog, source.get(), "bones");
    text.sockets = LinesOf(catalog, source.get(), "sockets");
    try {
      std::string path(engine::ContentPath::WithoutEnding(source->path));
      files.emplace_back(path + ".template", TemplateText(text.ReadSkeleton(), source->path).Text());
    } catch (const std::runtime_error& e) {
      catalog.problems.Add(source->path, 0, e.what());
    }
  }
  return files;
}
