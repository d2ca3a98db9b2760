#pragma once
// Each tool is a scene of its own, beside the kitchen's. Its root says how things are there.
#include "engine/core/Event.h"
#include "engine/scene/Scenes.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

enum class ToolType { CharacterView, CuttingBoard, Boiler, FryingPan, Juicer, Oven, DeepFryer };
inline std::span<const engine::EnumName> EnumNames(ToolType) {
  static constexpr engine::EnumName names[] = {{"CharacterView", 0}, {"CuttingBoard", 1}, {"Boiler", 2},
                                               {"FryingPan", 3},     {"Juicer", 4},       {"Oven", 5},
                                               {"DeepFryer", 6}};
  return names;
}

class ToolRootController : public Toolkit::SingleBehaviour<ToolRootController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  ToolType Type = ToolType::CharacterView;
  bool AbsorbExtraFoodPieces = true;     // food beyond the limit goes to the tray, else it falls away
  bool AllowFoodInnerCollision = false;  // pieces of food push each other
  bool AllowFoodDrag = true;
  bool AllowFoodSmoke = false;
  bool ToolAllowShadows = false;  // food casts one on the room's ground
  float ShadowDistance = 4;       // where it has faded
  engine::Color ShadowColor{0.36f, 0.12f, 0.08f, 0.4f};
  bool SeenFromAbove = false;
  float airFriction = 0, airRotationFriction = 0.4f;
  float FoodScale = 1;
  float TrayItemAngleOffset = 0, TrayItemDownScale = 1, TrayCameraOffset = -1;
  engine::Rect Room;             // food stays in it; none: something else holds it
  bool RoomFillsScreen = false;  // from side to side

 private:
  void BuildRoom();
};

// Where the food lands that was chosen for the tool.
class SelectedFoodSpawner : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("SpawnRadius", SpawnRadius), f("SpawnLine", SpawnLine); }
  void OnStart() override;

 private:
  float SpawnRadius = 0;  // around here; 0: along the line
  engine::Vector2 SpawnLine{3, 0.5f};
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
  void Fields(engine::FieldVisitor& f) override { f("DefaultScene", DefaultScene); }
  void OnStart() override { Load(DefaultScene); }
  void OnDestroy() override { DestroyTool(); }
  void Load(const std::string& sceneName);

  // What the fridge keeps while the child goes from tool to tool.
  float FridgeYOffset = 0;
  bool FridgeHasAutoOpen = false;

  engine::Event<> OnToolWillBeDestroyed, OnToolDestroyed, OnToolLoaded;

 private:
  engine::Routine LoadCO(std::string sceneName);
  void DestroyTool();
  std::string DefaultScene, currentScene;
  bool loadingScene = false;
  engine::Scene* toolScene_ = nullptr;
};

}  // namespace Simmerly
