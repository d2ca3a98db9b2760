#pragma once
// Loads everything that was packed, as the app will, and gathers what the classes complain about. Clips are
// compared with the figures that play them.
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/content/PackFile.h"

namespace author {

class LoadCheck {
 public:
  // Pairs of a packed path and what is wrong with it.
  using Problems = std::vector<std::pair<std::string, std::string>>;
  static Problems Run(const std::vector<std::string>& packFiles);

 private:
  // Which lines of a clip suit one of its figures at least: a clip may serve several.
  struct ClipUse {
    std::string file;
    std::vector<bool> objects, values, calls;
  };
  void Load(const engine::PackFile& pack, const engine::PackEntry& entry);
  void CheckClips(engine::SceneObject& root);
  void Compare(const engine::Ref<engine::AnimationClip>& clip, engine::SceneObject& figure);
  void ReportClips();

  std::string file_;
  Problems problems_;
  std::map<engine::AnimationClip*, std::pair<engine::Ref<engine::AnimationClip>, ClipUse>> clips_;
};

}  // namespace author
