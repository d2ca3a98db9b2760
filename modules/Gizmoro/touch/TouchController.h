#pragma once
// Where fingers go that aren't on a control: they turn the camera, zoom, and choose the machine that they
// tap.
#include <vector>

#include "engine/core/Event.h"
#include "modules/Gizmoro/characters/Character.h"

namespace engine {
struct Touch;
}

namespace Gizmoro {

class CameraController;
class MoveToTargetPosition;
class HUDModuleBase;

class TouchController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;
  // Makes it the camera's subject, and the one that is driven.
  void SelectCharacter(Character& character, bool activateControllers);
  bool selectCharactersInWorld = true;

 private:
  Character* PickCharacter(engine::Vector2 position) const;
  void FingerDown(const engine::Touch& touch);
  void FingerUp(const engine::Touch& touch);
  void Pinch();
  engine::Ref<CameraController> cameraController;
  engine::Ref<MoveToTargetPosition> cameraTarget;
  engine::Ref<Character> pickedCharacterCandidate_;
  std::vector<int> worldFingers_;
  int cameraReceiver_ = -1;  // the last of them that went down: it turns the camera
  float gap_ = 0;            // between two of them
};

// The controls of the machine that is driven.
class ToolController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<Character> ActiveCharacter() const { return active_; }
  void SetActiveCharacter(const engine::Ref<Character>& character);
  engine::Event<Character*> changedActiveCharacter;
  void DeactivateTools();
  std::vector<engine::Ref<HUDModuleBase>> GetTools() const { return tools_; }
  void ShowHud(bool show);
  bool IsHeld() const;  // some control

 private:
  struct ToolSet {  // by the machines' number
    int number = 0;
    std::vector<engine::Ref<engine::SceneObject>> controls;
    void Fields(engine::FieldVisitor& f) { f("number", number), f("controls", controls); }
  };
  const ToolSet* SetFor(int number) const;
  void UpdateTools();
  std::vector<ToolSet> toolSets;
  std::vector<engine::Ref<HUDModuleBase>> tools_;
  engine::Ref<Character> active_;
};

}  // namespace Gizmoro
