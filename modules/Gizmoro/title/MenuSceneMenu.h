#pragma once
// The way into the menu: on the first visit the view rises from the island to the worlds in the sky.
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
}

namespace Pictures {
class Popup;
}

namespace Gizmoro {

class MenuSceneMenu : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;

 private:
  engine::Vector3 GridView() const;
  engine::Routine Rise(bool slowly);
  engine::Routine Fade(engine::Ref<engine::CanvasGroup> group, float from, float to, float seconds);
  engine::Ref<engine::CanvasGroup> playButton;
  engine::Ref<engine::SceneObject> mainCamera, levelGrid;
  engine::Vector3 cameraLevelSelect, cameraManyLevels;  // its place before few worlds, and before many
  std::vector<engine::Ref<Pictures::Popup>> boxes;
};

}  // namespace Gizmoro
