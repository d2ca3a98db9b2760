#pragma once
// Three friends who show what can become of a doll, seen by a camera that sways. It goes on by itself after a
// while, or at once with the button.
#include <string>
#include <vector>

#include "modules/Facelet/doll/AnimControl.h"
#include "modules/Facelet/doll/StartCharacters.h"
#include "modules/Facelet/game/FadeIn.h"
#include "modules/Facelet/paint/FaceStampPaint.h"

namespace Facelet {

class MenuScene : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void ButtonPlay();
  void HiddenButtonClicked();  // three others

 private:
  void GoHome();
  void LetCameraIdle();
  engine::Routine PanOut();
  engine::Ref<StartCharacters> table;
  engine::Ref<FacePieces> facePieces;
  std::vector<engine::Ref<AnimControl>> dolls;
  std::vector<int> looks;  // characters, by their ids
  engine::Ref<engine::SceneObject> mainCamera, playButton;
  engine::Ref<engine::Animation> cameraAnim, playButtonAnim;
  engine::Ref<FadeIn> whitePlane;
  engine::Ref<engine::AudioClip> buttonClip;
  float stayTime = 6, panOutTime = 1.1f;

  std::vector<StartCharacter> characters_;  // that weren't shown yet
  bool shouldPlayCameraIdleAnim_ = true, playPressed_ = false, leaves_ = false;
};

}  // namespace Facelet
