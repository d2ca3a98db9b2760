/*
 * Lets buttons and doors at a station react to fingers and show which tool is selected. A press
 * selects the tool through ToolManager; the look changes in OnStationUpdate, which compares the
 * selected tool with what is shown and plays a clip when they differ. Tick plays a queued clip
 * when the one before it is nearly over. A door also tracks whether the finger is still over it,
 * and on release it readies food and asks the counter to go to its station.
 */
#include "modules/Rollmira/tools/ToolGUI.h"

#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/food/Food.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/sounds/PlayAgain.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "modules/Rollmira/tray/TrayFood.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;
using Toolkit::VezaraVeved;

namespace Rollmira {

void ToolGUI::Fields(FieldVisitor& f) {
  f("tool", tool), f("touchCollider", touchCollider), f("newToolAnimation", newToolAnimation);
  f("decreaseSensitivityToStartDrag", decreaseSensitivityToStartDrag);
  f("canBeRememberedAsSelectedToolGUI", canBeRememberedAsSelectedToolGUI);
}

void ToolGUI::Setup() {
  if (touchCollider) touchCollider->Owner().SetLayer(Layer::kToolButtons);
}

bool ToolGUI::IsInterestedInTouchRay(const Ray& ray) const {
  RaycastHit3D hit;
  // Only its own collider is asked, up to 100 units away, so nothing else can hide it from the
  // ray.
  return touchCollider && touchCollider->Raycast(ray, 100, hit);
}

void ToolGUI::PressOnToolGUI(STTouch*) { TheGame().toolManager->SelectTool(tool); }
void ToolGUI::ReleaseOnToolGUI(STTouch*) { TheGame().toolManager->ReleaseTool(); }

// --- The station

void ToolGUI::_OnStationStart() {
  if (touchCollider) touchCollider->SetEnabled(true);
  OnStationStart();
}

void ToolGUI::_OnStationEnd() {
  if (touchCollider) touchCollider->SetEnabled(false);
  OnStationEnd();
}

void ToolGUI::OnStationUpdate() {
  const ToolManager& tools = *TheGame().toolManager;
  bool selected = tools.HasTool() && IsSelectedTool(tools.SelectedToolType());
  if (selected == guiShowsSelected_) return;
  if (selected)
    AnimateSelectGUI();
  else
    AnimateUnselectGUI();
}

void ToolGUI::OnStationEnd() {
  if (guiShowsSelected_) AnimateUnselectGUI();
}

void ToolGUI::OnStationEnable() {
  if (Ref<Tool> own = TheGame().toolManager->ToolTypeToTool(tool)) own->Enable();
}
void ToolGUI::OnStationDisable() {
  if (Ref<Tool> own = TheGame().toolManager->ToolTypeToTool(tool)) own->Disable();
}

// --- How it moves

void ToolGUI::PokeAnimation() {
  // The order matters: a clip that starts at once empties the queue, so the queued one must come
  // second.
  PlayAnimationIfExists(newToolAnimation, "activate");
  PlayAnimationIfExists(newToolAnimation, "idleUse", AnimationPlayMode::PlayQueued);
}

void ToolGUI::AnimateSelectGUI() {
  guiShowsSelected_ = true;
  PokeAnimation();
}

void ToolGUI::AnimateUnselectGUI() {
  guiShowsSelected_ = false;
  PlayAnimationIfExists(newToolAnimation, "deactivate");
}

bool ToolGUI::PlayAnimationIfExists(const Ref<Animation>& animation, const char* clip,
                                    AnimationPlayMode mode) {
  // A missing clip changes nothing: what plays or waits goes on.
  if (!animation || !animation->GetClip(clip)) return false;
  pendingQueuedAnimation_.clear();
  if (mode == AnimationPlayMode::PlayQueued) {
    pendingQueuedAnimation_ = clip;
  } else {
    animation->CrossFade(clip, 0.2f);
    // The wait is a little shorter than the clip, 1.98 seconds for one of 2, so the next fades in
    // before it has run out.
    pendingTime_ = animation->GetClip(clip)->Length() * 0.99f;
  }
  return true;
}

void ToolGUI::Tick() {
  // Negative means that no clip is being waited for.
  if (pendingTime_ < 0) return;
  pendingTime_ -= Time::DeltaTime();
  if (pendingTime_ >= 0 || pendingQueuedAnimation_.empty()) return;
  newToolAnimation->CrossFade(pendingQueuedAnimation_.c_str(), 0.2f);
  pendingQueuedAnimation_.clear();
}

// --- The doors of the counter

void ToolGUISelectStation::Fields(FieldVisitor& f) {
  ToolGUI::Fields(f);
  f("stationType", stationType), f("zoomTargetPivot", zoomTargetPivot),
      f("foodSpawnTransform", foodSpawnTransform);
  f("localMeshAnimation", localMeshAnimation), f("selectionEffect", selectionEffect);
  f("secondarySelectionEffect", secondarySelectionEffect), f("closingEffect", closingEffect);
  f("timedEffectLoop", timedEffectLoop), f("effectLoopTime", effectLoopTime);
}

void ToolGUISelectStation::PressOnToolGUI(STTouch* touch) {
  ToolGUI::PressOnToolGUI(touch);
  if (!touch) return;  // the station only remembers it
  touch_ = touch;
  OnHoverStart();
}

void ToolGUISelectStation::ReleaseOnToolGUI(STTouch* touch) {
  ToolGUI::ReleaseOnToolGUI(touch);
  touch_ = nullptr;
  // Sliding off the door before letting go clears isHovered_, so that release doesn't open it. Nor
  // does one that comes while touches are being released by RoradeVoriz.
  if (isHovered_ && !Toolkit::RoradeVoriz::Instance()->IsReleasingTouches()) OnHoverSelect(nullptr);
}

void ToolGUISelectStation::OnStationUpdate() {
  ToolGUI::OnStationUpdate();
  if (touch_ && touch_->Ended())
    touch_ = nullptr;
  else if (touch_ && IsInterestedInTouchRay(touch_->ToRay()))
    OnHoverStart();
  else if (touch_)
    isHovered_ = false;
  // Asked for again in each frame until the time is up: a hover that begins at 10.0 with an
  // effectLoopTime of 0.5 does so until 10.5.
  if (timedEffectLoop && Game::time < effectLoopStart_ + effectLoopTime)
    loopSource_ = AudioManager::PlayLoop(timedEffectLoop, loopSource_, Owner().Position());
}

void ToolGUISelectStation::OnStationEnd() {
  ToolGUI::OnStationEnd();
  touch_ = nullptr;
  isHovered_ = false;
  // An id below 0 means that nothing was played.
  for (int* id : {&selectionId_, &secondarySelectionId_})
    if (*id >= 0) VezaraVeved::Instance()->FadeOutEffectByPlayId(*id, 0.3f);
}

static int PlayAgain(const Ref<Toolkit::SAEffect>& effect, int before, const Vector3& place) {
  if (!effect) return -1;
  // Stops the earlier one first, so quick hovers on and off don't pile up the same sound.
  if (before >= 0) VezaraVeved::Instance()->StopEffectByPlayId(before);
  Ref<Toolkit::SASource> source = AudioManager::PlayEffect(effect, place);
  return source ? source->PlayID : -1;
}

void ToolGUISelectStation::OnHoverStart() {
  // Lets OnStationUpdate call this in each frame the finger is over the door: clip and sounds
  // start once per hover.
  if (isHovered_) return;
  isHovered_ = true;
  if (localMeshAnimation) localMeshAnimation->CrossFade("activate", 0.15f);
  selectionId_ = PlayAgain(selectionEffect, selectionId_, Owner().Position());
  secondarySelectionId_ = PlayAgain(secondarySelectionEffect, secondarySelectionId_, Owner().Position());
  effectLoopStart_ = Game::time;
}

void ToolGUISelectStation::OnHoverSelect(const Ref<FoodInstance>& selectionFood) {
  FoodManager& foods = *TheGame().foodManager;
  Ref<Food> food;
  if (selectionFood) {
    // Food that lies only in the tray has nothing in the scene yet, and foodGameObject would be
    // empty below.
    if (!selectionFood->foodGameObject && selectionFood->trayFood)
      foods.PassTrayFoodToScene(*selectionFood->trayFood, true, true);
    food = selectionFood->foodGameObject;
  } else {
    food = foods.GetLastInteractedFood();
  }
  // Done before Select(), which asks the counter to change stations. With no food at all the door
  // still opens.
  if (food) foods.PrepareFoodForStationTransition(*food);
  Select();
  isHovered_ = false;
}

void ToolGUISelectStation::Select() {
  if (auto counter =
          TheGame().stationManager->GetStation<FoodPreparationStation>(StationType::FoodPreparation))
    counter->SelectStation(*this);
}

void ToolGUISelectStation::Remind() {
  if (localMeshAnimation) localMeshAnimation->CrossFade("close", 0.15f);
  AudioManager::PlayEffect(closingEffect, Owner().Position());
}

}  // namespace Rollmira
