#pragma once
// Whether authors' tools install the hooks of the project's repository by themselves.
#include "engine/content/Resources.h"
#include "engine/core/Fields.h"

namespace MirelCore {

class GitHooksSettings : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_ShouldAutoInstallGitHooks", ShouldAutoInstallGitHooks);
  }
  bool ShouldAutoInstallGitHooks = true;

  // The project's own, else the default ones; never none.
  static const engine::Ref<GitHooksSettings>& Instance() {
    static engine::Ref<GitHooksSettings> instance;
    for (const char* path : {"MirelCore/GitHooksSettings", "MirelCore/DefaultGitHooksSettings"})
      if (!instance) instance = engine::Resources::Load<GitHooksSettings>(path);
    if (!instance) instance = engine::MakeAsset<GitHooksSettings>();
    return instance;
  }
};

}  // namespace MirelCore
