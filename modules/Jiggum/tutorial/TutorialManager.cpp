/*
 * Leads a first visitor through a fixed chain of steps, looked at once in each Tick. UpdateState
 * decides by time and by what the visitor has done, SetState makes the change, and Enter does what
 * the new step needs, such as adding fake touches or bringing back parts of the GUI. The
 * SetInteracted methods act just in the step they belong to. Once Final is reached, UpdateState
 * changes nothing more.
 */
#include "modules/Jiggum/tutorial/TutorialManager.h"

#include "engine/core/Time.h"
#include "modules/Jiggum/game/GameState.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using enum TutorialState;

static constexpr float kInitial = 2, kAfterInteraction = 3, kPreFinal = 10, kFinal = 2, kLongest = 120,
                       kLongestState = 20, kGreets = 2;

void JellyDrag::Fields(FieldVisitor& f) {
  f("JellyItem", JellyItem), f("EndWorldPosition", EndWorldPosition), f("Duration", Duration);
  f("Delay", Delay), f("XCurve", XCurve), f("YCurve", YCurve);
}

// The item is seen by the GUI camera and the end by the game camera, so each goes through its own
// camera to meet in screen coordinates. Both are worked out at the call, so a view that moves
// later doesn't shift them.
FakeTouch JellyDrag::CreateFakeTouch() const {
  const Vector2 start = GUICamera::Instance()->ItsCamera().WorldToScreen(JellyItem->Owner().Position()).XY(),
                end = GameCamera::Instance()->Position() + EndWorldPosition;
  return {start,
          GameCamera::Instance()->ItsCamera().WorldToScreen(Vector3(end)).XY(),
          XCurve,
          YCurve,
          Time::Now() + Delay,
          Duration};
}

void TutorialManager::Fields(FieldVisitor& f) {
  f("DropDownCharacterId", DropDownCharacterId), f("JellyDrags", JellyDrags), f("m_Hand", m_Hand);
}

float TutorialManager::InState() const { return static_cast<float>(Time::Now() - lastStateChangeTime_); }

// --- From step to step

void TutorialManager::SetState(TutorialState newState) {
  if (newState == state_) return;
  Enter(newState);
  lastStateChangeTime_ = Time::Now();
  state_ = newState;
  // An interaction counts for one step; without this, one from Jelly would also end
  // CharacterStart.
  interactTime_ = -1;
}

void TutorialManager::Enter(TutorialState state) {
  GUIManager& gui = *Jellies::Gui();
  TouchInputSystem& touches = *TouchInputSystem::system;
  switch (state) {
    case Initial:
      touches.EnterFakeTouchMode();
      tutorialStartedTime_ = Time::Now();
      return gui.HideForTutorial();
    case JellyAuto:
      for (const JellyDrag& drag : JellyDrags) {
        // The step lasts until the latest drag ends, plus half a second: delays of 0 and 2 with
        // durations of 1 give 3.5 seconds.
        jellyAutoDuration_ = std::max(jellyAutoDuration_, drag.TotalDuration());
        touches.AddFakeTouch(drag.CreateFakeTouch());
      }
      jellyAutoDuration_ += 0.5f;
      return;
    case Jelly:
      return touches.ExitFakeTouchMode();
    case CharacterStart:
      return DropDownCharacter();
    case Final:
      // Aborting or the time limit can lead here from any earlier step, so this leaves the fake
      // touches and falls through to what the skipped steps would have done.
      touches.ExitFakeTouchMode();
      if (Jellies::Input().Mode() != WorldInputMode::CharacterControl) gui.HidePhotoButton(false, true);
      gui.HideHomeButton(false, true);
      [[fallthrough]];
    case PreFinal:
      gui.HideLeftSideToolbar(false, true);
      [[fallthrough]];
    case CharacterPostInteract:
      gui.HideZoomButton(false, true);
      return gui.HideCharacterBar(false, true);
    case None:
      return;
  }
}

// The ground below it goes, so that everybody looks there.
void TutorialManager::DropDownCharacter() {
  const JCharacterController* character =
      Jellies::CurrentWorld()->characters.GetCharacterController(DropDownCharacterId);
  if (!character) return;
  // The position is at the feet: with feet at y 4 the point is at 3.5, inside the ground that
  // carries them.
  Jellies::Here().jellies.RemoveJellyAtPosition(CellOf(character->Position() - Vector2(0, 0.5f)));
  Greet();
}

void TutorialManager::Greet() {
  if (JCharacterView* character = Jellies::ViewOf(DropDownCharacterId)) character->SayHello();
}

void TutorialManager::UpdateState() {
  if (state_ == None) {
    if (!GameState::ShouldShowTutorial()) return;
    SetState(Initial);
    return GameState::GetApplicationData().SetHasShownTutorial();
  }
  if (state_ == Final) return;
  if (Time::Now() - tutorialStartedTime_ >= kLongest) return SetState(Final);
  // After the first interaction a step goes on for 3 seconds, but not beyond 20 in all: one at
  // second 19 ends it at 20, not at 22.
  const bool isDone =
      InState() >= kLongestState || (interactTime_ >= 0 && Time::Now() - interactTime_ >= kAfterInteraction);
  if (state_ == Initial && InState() >= kInitial)
    SetState(JellyAuto);
  else if (state_ == JellyAuto && InState() >= jellyAutoDuration_)
    SetState(Jelly);
  else if (state_ == Jelly && isDone)
    SetState(CharacterStart);
  else if (state_ == CharacterStart && isDone)
    SetState(CharacterPostInteract);
  else if (state_ == CharacterPostInteract && InState() >= kPreFinal)
    SetState(PreFinal);
  else if (state_ == PreFinal && InState() >= kFinal)
    SetState(Final);
}

void TutorialManager::Tick() {
  UpdateState();
  // A second greeting, 2 seconds after the one that comes with the fall; the flag keeps it from
  // repeating in each frame.
  if (state_ == CharacterStart && !hasGreeted_ && InState() >= kGreets) {
    hasGreeted_ = true;
    Greet();
  }
  const TiTouch* finger = state_ == JellyAuto ? TouchInputSystem::system->AnyTouch() : nullptr;
  m_Hand->SetActive(finger != nullptr);
  if (finger) m_Hand->SetPosition(Vector3(GUICamera::PointOf(*finger), m_Hand->Position().z));
}

void TutorialManager::SetInteractedWithJelly() {
  // Just the first one sets the time, so going on doesn't put off the next step.
  if (state_ == Jelly && interactTime_ < 0) interactTime_ = Time::Now();
}
void TutorialManager::SetInteractedWithCharacter() {
  if (state_ == CharacterStart && interactTime_ < 0) interactTime_ = Time::Now();
}
void TutorialManager::SetInteractedWithScroll() {
  if (state_ == CharacterPostInteract) SetState(PreFinal);
}

}  // namespace Jiggum
