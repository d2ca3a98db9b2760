#include "toolkit/debug/OverlayAids.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/debug/overlay/DevUI.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "toolkit/debug/DebugDraw.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/FPSCounter.h"
#include "toolkit/debug/LogViewer.h"
#include "toolkit/physics2d/B2DDebugDraw.h"
#include "toolkit/screen/AspectRange.h"

using namespace engine;
using MirelDebug::DebugOnGUIClient;
using MirelDebug::DevUI;
using MirelNavigation::SceneNavigator;
using VornaletApp::ProjectNavigator;

namespace Toolkit {

static void AddSwitch(const char* name, Action whileOn, Action whenOff) {
  auto client = DevUI::AddDebugOnGUI(name, DevUI::Instance().Get(), std::move(whileOn), {}, true, true);
  if (!client) return;
  client->OnEnabledDidChange = [whenOff](DebugOnGUIClient& changed) {
    if (!changed.IsEnabled()) whenOff();
  };
}

// An object that is there as long as the switch is on.
template <class T>
static void AddSwitchFor(const char* name) {
  std::string object = std::string("Overlay ") + name;
  auto show = [object] {
    if (World::Find(object)) return;
    Ref<SceneObject> holder = SceneObject::Create(object);
    World::KeepForever(*holder);
    holder->Add<T>();
  };
  AddSwitch(name, show, [object] { Destroy(World::Find(object)); });
}

// Each scene has a camera of its own.
template <class T>
static void AddSwitchForCamera(const char* name) {
  auto show = [] {
    if (Ref<Camera> camera = Camera::Main()) camera->Owner().GetOrAdd<T>();
  };
  AddSwitch(name, show, [] {
    for (const Ref<T>& shown : World::FindAll<T>(Inactive::kInclude)) Destroy(shown);
  });
}

static Routine Reload() {
  do co_await EndOfFrame();
  while (ProjectNavigator::Instance()->IsBusy());
  const std::string path = Scenes::Active()->path;
  // The new objects are to be the only ones of their kind, and the navigator shows the first scene that it hears of.
  const Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (const auto shown = navigator->CurrentSceneController())
    co_await navigator->UnloadScene(shown->Scene, false);
  for (Scene* scene : std::vector<Scene*>(Scenes::Loaded())) co_await Scenes::UnloadAsync(scene);
  co_await Scenes::LoadAsync(path, LoadMode::kSingle);
}
void ReloadScene() { DebugGUI::Instance()->StartRoutine(Reload()); }

static void TryAspect(float range) {
  AspectManager::debugRange = range;
  Screen::OnChanged()();
}
static void UseOwnAspect() {
  AspectManager::debugRange.reset();
  Screen::OnChanged()();
}

// What works in every toy; toys register more.
static void AddPanel() {
  Ref<SceneObject> holder = SceneObject::Create("Debug GUI");
  World::KeepForever(*holder);
  Ref<DebugGUI> panel = holder->Add<DebugGUI>();
  panel->Button("Reload", &ReloadScene);
  panel->Slider("Layout for screens from 4:3 to 2.1:1", 0, 1, &TryAspect,
                AspectManager::GetAspectRangeValue());
  panel->Button("Layout for this screen", &UseOwnAspect);
}

void AddAidsToOverlay() {
  AddSwitchFor<FPSCounter>("FPS Counter");
  AddSwitchForCamera<B2DDebugDraw>("Physics Outlines");
  AddSwitchFor<LogViewer>("Log");
  AddSwitchForCamera<DebugDraw>("Debug Lines");
  AddPanel();
}

}  // namespace Toolkit
