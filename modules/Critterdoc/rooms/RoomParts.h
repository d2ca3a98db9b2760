#pragma once
// Small things of the waiting rooms.
#include "engine/animation/Animation.h"
#include "engine/core/Fields.h"

namespace Critterdoc {

// Layers inside a room that move more or less than it does.
class CharacterSelect_RoomParallax : public engine::Component {
 public:
  struct ParallaxObject {
    engine::Ref<engine::SceneObject> ObjectTransform;
    float ParallaxMultiplier = 0.1f, saveXPos = 0;
    void Fields(engine::FieldVisitor& f) {
      f("ObjectTransform", ObjectTransform), f("ParallaxMultiplier", ParallaxMultiplier);
    }
  };
  void Fields(engine::FieldVisitor& f) override { f("ParallaxObjects", ParallaxObjects); }
  void OnStart() override;
  void OnLateFrame() override;

 private:
  std::vector<ParallaxObject> ParallaxObjects;
};

// Hides what belongs to the menu when the rooms are entered from the game.
class CharacterSelect_Scene : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("MenuObjects", MenuObjects); }
  void OnStart() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> MenuObjects;
};

// Copies of one looping clip don't move in step.
class animationOffset : public engine::Component {
 public:
  void OnStart() override;
};

}  // namespace Critterdoc
