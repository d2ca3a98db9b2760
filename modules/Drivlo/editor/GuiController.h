#pragma once
// The buttons of a world, and in the editor the fingers: they pull toys off the shelf, carry what stands in
// the world, turn it with a second finger, pull the ground along and pinch the view.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVDraggable;
class QVMainCamera;
class QVShelfItem;
class QVShelfSetup;

class QVGUIController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { ShowButtons(); }
  void OnFrame() override;

 private:
  enum class Holds { kNothing, kShelf, kObject, kGround };
  void StartEditing();
  void StopEditing();
  void Restore();
  void ToggleDelete();
  void ToggleShelf();
  void ToggleBomb();
  void ToggleView();
  void GoBack();  // the back key: out of the editor, then to the menu
  engine::Routine CountDown();
  void ShowButtons();

  void FingerDown(engine::Vector2 finger);
  void FingerMoved(engine::Vector2 finger, engine::Vector2 way);
  void FingerUp(engine::Vector2 finger);
  void LetGo();  // of whatever is held, wherever it is
  void TwoFingers();
  void PullFromShelf(engine::Vector2 finger, engine::Vector2 way);
  engine::Ref<QVDraggable> Pick(engine::Vector2 finger) const;
  engine::Vector3 OnGround(engine::Vector2 finger) const;

  engine::Ref<QVMainCamera> m_MainCam;
  engine::Ref<QVShelfSetup> m_Shelf;
  std::vector<engine::Ref<engine::SceneObject>> m_DriveButtons, m_EditButtons, m_DeleteButtons;
  engine::Ref<QVDraggable> currentQVD;
  engine::Ref<QVShelfItem> curShelfItem;
  engine::Vector2 itemPickStartPos, lastFinger_, lastSpan_;
  double itemPickStartTime = 0;
  Holds holds_ = Holds::kNothing;
  bool bDeleteCountDown = false;
};

}  // namespace Drivlo
