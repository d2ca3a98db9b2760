/*
 * Leads into the toy, from scene to scene and out again. GoToScene() waits for the navigator, lets
 * SceneCover keep the colour of a finished fade on an object that outlives the scene, and then
 * navigates; the cover removes itself once the navigator is idle. The app's listener is off while
 * the content is active.
 */
#include "modules/Jiggum/Toy.h"

#include "engine/audio/AudioSource.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Jiggum/game/Master.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;
using MirelNavigation::SceneNavigator;

namespace Jiggum {

static constexpr int kAboveFades = 30001;

static void ListenToApp(bool listens) {
  const Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  if (const Ref<AudioListener> ears = audio ? audio->Get<AudioListener>() : nullptr)
    ears->SetEnabled(listens);
}

void ContentInfo::OnWillActivateContent() {
  ToyInfo::OnWillActivateContent();
  ListenToApp(false);
}
void ContentInfo::OnWillDeactivateContent() {
  ToyInfo::OnWillDeactivateContent();
  ListenToApp(true);
}

void SceneCover::Keep() {
  const Ref<Toolkit::FadeQuad> fade = Toolkit::FadeQuad::Instance();
  // Below one half the scene isn't covered yet, and a full cover would show up as a flash.
  if (!fade || fade->GetFadeValue() < 0.5f) return;  // its last frames may still be to come
  const Ref<SceneObject> object = SceneObject::Create("SceneCover");
  World::KeepForever(*object);
  object->Add<Canvas>()->SetSortingOrder(kAboveFades);
  const Ref<RectTransform> place = RectTransform::Create("Cover", object.Get());
  place->SetAnchors({0, 0}, {1, 1});
  place->Fill(-2);
  const Ref<Image> cover = place->Owner().Add<Image>();
  cover->SetRaycastTarget(false);
  cover->SetColor(fade->GetCurrentColor().WithAlpha(1));
  object->Add<SceneCover>();
}

Routine SceneCover::LeaveWhenShown() {
  // The navigator is looked up again each time, as it may be gone; without one the cover leaves at
  // once.
  co_await While([] { return SceneNavigator::Instance() && SceneNavigator::Instance()->IsBusy(); });
  Destroy(&Owner());
}

// The path is taken by value: the routine runs on after the caller's string has ended.
Routine GoToScene(std::string path) {
  const Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator) co_return;
  co_await While([&navigator] { return navigator->IsBusy(); });
  SceneCover::Keep();
  navigator->NavigateToScene(VornaletApp::ScopedAssetMap::GetSceneReference(path), nullptr, nullptr, nullptr,
                             true, true);
}

void LeaveToy() { Root::root->StartRoutine(GoToScene("Main.scene")); }

Routine IntroController::NavigateGame() {
  for (int frame = 0; frame < 5; ++frame) co_await EndOfFrame();
  // The old value decides and the flag flips. False leads to the worlds and leaves true, so the
  // next time leads home.
  if (!std::exchange(*ShouldHeadToContentSelect, !ShouldHeadToContentSelect)) {
    co_await GoToScene("WorldSelect.scene");
    co_return;
  }
  Toolkit::Visit::GoHome();
}

}  // namespace Jiggum
