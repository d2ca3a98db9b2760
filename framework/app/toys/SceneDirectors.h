#pragma once
// Scenes that lead on to another scene of their module as soon as the navigator is free.
#include <string>

#include "engine/scene/Component.h"

// The module says where to before the director's scene is loaded.
class SceneDirector : public engine::Component {
 public:
  static inline std::string TargetScene = "Lab";
  void OnStart() override { StartRoutine(GoTo(TargetScene)); }

 protected:
  engine::Routine GoTo(std::string scene);
};

class LabSceneDirector : public SceneDirector {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(GoTo(TargetScene)); }
  std::string TargetScene = "Lab";
};
