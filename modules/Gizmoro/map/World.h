#pragma once
// The island of blocks in which the machines build.
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace Gizmoro {

// What carries the child's choice from scene to scene. Each visit begins with a new one.
class GameState {
 public:
  static GameState& Instance();
  std::string levelToLoad;  // a world's file; empty: a new world
  int currentMenuPage = 0;
  bool didShowMenu = false;
};

// The palette, and what blocks and ground are drawn with.
class ColorSettings : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int selectedColorOnStartup = 4;
  std::vector<engine::Color> blockColors;  // 32 to choose from, then those of the ground
  engine::Ref<engine::Material> blockMaterial, groundMaterial;
};

class World : public engine::Component {
 public:
  // Made when it is first asked for, in the scene that is open.
  static engine::Ref<World> Instance();
  static inline engine::Event<int> changedActiveColor;

  int CurrentColor() const { return currentColor_; }
  void SetCurrentColor(int color);
  int numberOfColors() const { return static_cast<int>(colors_.size()); }
  engine::Color colorForBlockType(int index) const;  // the nearest, if there is no such
  VoxelChunks& Blocks() { return *chunks_; }
  void LoadWorld(const std::string& path);

  engine::Ref<engine::Material> blockMaterial, groundMaterial;

 private:
  void InitWorld();
  engine::Routine LoadSoon();
  std::unique_ptr<VoxelChunks> chunks_;
  std::vector<engine::Color> colors_;
  int currentColor_ = 0;
  static inline engine::Ref<World> instance_;
};

// Wakes the world with its scene.
class InitWorld : public engine::Component {
 public:
  void OnStart() override { World::Instance(); }
};

// Takes the colour that is chosen.
class UpdateColor : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void Apply(int color);
  bool shouldUpdateUISprite = false, shouldUpdateRenderer = false, shouldUpdateParticleSystem = false;
  engine::Color lerpTowardsColor{1, 1, 1, 1};
  float lerpFactor = 0;
};

}  // namespace Gizmoro
