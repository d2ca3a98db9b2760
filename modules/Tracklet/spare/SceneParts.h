#pragma once
// Small things that no scene has a place for.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/sounds/SoundManager.h"

namespace Tracklet {

// Gives the pictures right below it those that are made for this screen.
class Scaling final : public engine::Component {
 public:
  void OnCreate() override;
};

// Moves a material's picture over its object, so many shares of it a second.
class ScrollingUVs final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;

 private:
  int materialIndex = 0;
  engine::Vector2 uvAnimationRate{1, 0}, uvOffset_;
  std::string textureName = "_MainTex";
};

// Shows something of the first scene only on the way home.
class ManuelActivator final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  engine::Ref<engine::SceneObject> GO;
};

// Sounds under a finger, for whoever tunes them.
class SoundTester final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Ref<engine::AudioClip> explosionSound, rocketSound, bgSound;
};

}  // namespace Tracklet
