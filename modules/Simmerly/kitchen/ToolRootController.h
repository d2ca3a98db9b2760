#pragma once
// Each tool is a scene of its own, beside the kitchen's. Its root says how things are there.
#include "engine/core/Event.h"
#include "engine/scene/Scenes.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

enum class ToolType { CharacterView, CuttingBoard, Boiler, FryingPan, Juicer, Oven, DeepFryer };

enum class SpawnerSolver { Linear, Circular };

class ToolRootController : public Toolkit::SingleBehaviour<ToolRootController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void DestroyTool();  // with its scene

  engine::Event<> OnToolDestroyed;
  ToolType Type = ToolType::CharacterView;
  int MaxFoodOriginsOnTool() const;          // whole foods, by the strength of the device
  bool CountFoodOriginsPerSeparate() const;  // each piece counts as one

  // --- Food
  bool AbsorbExtraFoodPieces = true;     // food beyond the limit goes to the tray, else it falls away
  bool AllowFoodInnerCollision = false;  // pieces of food push each other
  bool AttachingFoodEnabled = false;     // fingers join food and pull it apart; no tool begins with it
  bool AllowFoodDrag = true;
  bool AllowFoodSmoke = false;
  bool AllowLiftOffset = true;  // it is held a little above the finger
  float FoodScale = 1, FrictionMultiplier = 1;
  float GroundDepth = 0;  // of the plane on which fingers move it
  bool SeenFromAbove = false;

  // --- What slows it where it floats or slides. Below the thresholds it stops.
  bool UseAirFriction = false;
  float airFriction = 2, airRotationFriction = 1, airFrictionThreshold = 0.05f,
        airRotationFrictionThreshold = 0.1f;

  // --- How food lands that was brought along
  SpawnerSolver Solver = SpawnerSolver::Linear;
  float SpawnRadius = 0.6f;
  engine::Vector2 SpawnLine{6.2f, 3};
  bool FoodGetsRandomStartPush = false;

  // --- Shadows
  bool ToolAllowShadows = true;
  engine::Vector3 ShadowDirection{0, -1, 0};  // down onto the ground, or along here onto what lies below
  float ShadowDistance = 5;                   // where it has faded
  engine::Color ShadowColor{0.36f, 0.12f, 0.08f, 0.4f};

  // --- Tray
  float TrayItemAngleOffset = 0, TrayItemDownScale = 1, TrayItemDepthOffset = 0, TrayCameraOffset = -1;

  engine::Rect Room;             // food stays in it; none: something else holds it
  bool RoomFillsScreen = false;  // from side to side

 private:
  void BuildRoom();
  void Mark();
};

// --- Where a tool ends. New food is kept inside, and falling food is gone below the ground.

class GroundMarker : public Toolkit::SingleBehaviour<GroundMarker> {
 public:
  void OnCreate() override { Y = Owner().Position().y; }
  float Y = 0;
};
template <class Side>
class WallMarker : public Toolkit::SingleBehaviour<Side> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("offset", offset); }
  float X() const { return this->Owner().Position().x + offset; }

 private:
  float offset = 0;
};
class LeftWallMarker : public WallMarker<LeftWallMarker> {};
class RightWallMarker : public WallMarker<RightWallMarker> {};

// Where the food lands that was chosen for the tool.
class SelectedFoodSpawner : public engine::Component {
 public:
  void OnFrame() override;

 private:
  bool started_ = false;
};

// Where food from a tool and from the tray lands on the table.
class ToolFoodSpawner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Line", line_); }
  void OnStart() override;

 private:
  engine::Vector2 line_{5, 1};
};

// Shows one tool at a time.
class ToolLoader : public Toolkit::SingleBehaviour<ToolLoader> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("DefaultScene", DefaultScene), f("CharacterViewScene", CharacterViewScene),
        f("CuttingBoardScene", CuttingBoardScene);
  }
  void OnStart() override { Load(DefaultScene); }
  void OnDestroy() override {
    if (lastToolRoot_) lastToolRoot_->DestroyTool();
  }
  void Load(const std::string& sceneName);

  engine::Event<> OnToolWillBeDestroyed, OnToolDestroyed, OnToolLoaded;
  std::string CharacterViewScene = "CharacterView", CuttingBoardScene = "CuttingBoard";

 private:
  engine::Routine LoadCO(std::string sceneName);
  std::string DefaultScene, currentScene_;
  bool loadingScene_ = false;
  engine::Ref<ToolRootController> lastToolRoot_;
};

}  // namespace Simmerly
