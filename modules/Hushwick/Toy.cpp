/*
 * Opens the title scene beside the main one, runs the home button with its fades, and starts the
 * game over. The way home passes through GoHome, which darkens the screen, clears the game's
 * static state and then leaves for the main scene. ForgetGame does that clearing both there and
 * when the content is deactivated, so it has to bear running twice.
 */
#include "modules/Hushwick/Toy.h"

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

using namespace engine;

namespace Hushwick {

static void ForgetGame() {
  RoomsHandler::setupGame = false;
  // On a second run there may be no touch handler left, hence the test. The whole object goes, not
  // just the component.
  if (Ref<VirtualTouch> touches = VirtualTouch::VTHandler()) Destroy(&touches->Owner());
  VirtualTouch::ClearDelegates();
  VirtualTouch::inputBusy = false;
  Bus::Cleanup();
}

void ContentInfo::OnDidDeactivateContent() {
  ToyInfo::OnDidDeactivateContent();
  ForgetGame();
}

Routine MainSceneStarter::Run() {
  if (Toolkit::Visit::IsGoingHome()) co_return;
  co_await Seconds(1);
  // The second's wait comes first, then the scene waits for as long as the navigator is still
  // busy.
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  Scenes::Load("Hushwick/Scenes/" + m_SceneName, LoadMode::kAdditive);
}

// --- The home button

void GaspoUIManager::Fields(FieldVisitor& f) {
  f("m_ButtonCanvasGroup", m_ButtonCanvasGroup), f("m_HomeButton", m_HomeButton),
      f("m_FaderCanvasGroup", m_FaderCanvasGroup);
  f.Operation("OnHomeButtonClick", this, &GaspoUIManager::OnHomeButtonClick);
}

void GaspoUIManager::OnEnable() { Listen(Events::ShowUIButton, this, &GaspoUIManager::ShowUIButton); }

void GaspoUIManager::ShowUIButton() {
  // The button is enabled at once, while its picture starts to appear only after the 1.5 seconds
  // in FadeIn.
  if (m_HomeButton) m_HomeButton->SetEnabled(true);
  StartRoutine(FadeIn());
}

static void SetAlpha(const Ref<CanvasGroup>& group, float alpha) {
  if (group) group->SetAlpha(Clamp01(alpha));
}

Routine GaspoUIManager::FadeIn() {
  co_await Seconds(1.5f);
  for (float elapsed = 0; elapsed < 1; co_await EndOfFrame()) {
    // Time is added before the alpha is set, so the last step reaches 1 or more and is clamped to
    // exactly 1. No closing call is needed, unlike in GoHome.
    elapsed += Time::DeltaTime();
    SetAlpha(m_ButtonCanvasGroup, elapsed);
  }
}

Routine GaspoUIManager::GoHome() {
  for (float elapsed = 0; elapsed < 1; elapsed += Time::DeltaTime()) {
    SetAlpha(m_FaderCanvasGroup, elapsed);
    SetAlpha(m_ButtonCanvasGroup, 1 - elapsed);
    co_await EndOfFrame();
  }
  // The loop sets the alphas before it adds time, so it ends short of full darkness: with steps of
  // 0.4 it shows 0, 0.4 and 0.8, then stops at 1.2. These two lines finish the fade.
  SetAlpha(m_ButtonCanvasGroup, 0);
  SetAlpha(m_FaderCanvasGroup, 1);
  // Comes after the fade, so the game's state is cleared only once the screen is dark.
  ForgetGame();
  Toolkit::Visit::GoHomeThrough("Hushwick/Scenes/Main");
}

// --- From the beginning

void PauseHandler::Fields(FieldVisitor& f) {
  f.Operation("ShowWhiteScreen", this, &PauseHandler::ShowWhiteScreen);
  f.Operation("DidShowWhiteScreen", this, &PauseHandler::DidShowWhiteScreen);
}
void PauseHandler::ShowWhiteScreen() { Log::Info("No Andrdoid implementation"); }
void PauseHandler::DidShowWhiteScreen(const std::string&) {
  RoomsHandler::Restart(RoomsHandler::ATTIC);
  VirtualTouch::inputBusy = false;
  // Single mode replaces the open scenes, and Intro then loads the title the same way. The static
  // room and touch state is set by hand above, because loading a scene doesn't reset statics.
  Scenes::Load("Hushwick/Scenes/Intro", LoadMode::kSingle);
}

void Intro::OnStart() {
  VictimMetaData::Get();
  Scenes::Load("Hushwick/Scenes/Start", LoadMode::kSingle);
}

}  // namespace Hushwick
