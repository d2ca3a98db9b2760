#include "toolkit/debug/OverlayAids.h"

#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "framework/mireldebug/DevUI.h"
#include "toolkit/debug/FPSCounter.h"
#include "toolkit/physics2d/B2DDebugDraw.h"

using namespace engine;
using MirelDebug::DebugOnGUIClient;
using MirelDebug::DevUI;

namespace Toolkit {

static void AddSwitch(const char* name, Action whileOn, Action whenOff) {
  auto client = DevUI::AddDebugOnGUI(name, DevUI::Instance().Get(), std::move(whileOn), {}, true, true);
  if (!client) return;
  client->OnEnabledDidChange = [whenOff](DebugOnGUIClient& changed) {
    if (!changed.IsEnabled()) whenOff();
  };
}

static constexpr const char* kCounter = "Overlay FPSCounter";

static void ShowCounter() {
  if (World::Find(kCounter)) return;
  Ref<SceneObject> object = SceneObject::Create(kCounter);
  World::KeepForever(*object);
  object->Add<FPSCounter>();
}
static void HideCounter() { Destroy(World::Find(kCounter)); }

// Each scene has a camera of its own.
static void ShowOutlines() {
  if (Ref<Camera> camera = Camera::Main()) camera->Owner().GetOrAdd<B2DDebugDraw>();
}
static void HideOutlines() {
  for (const Ref<B2DDebugDraw>& outlines : World::FindAll<B2DDebugDraw>(Inactive::kInclude))
    Destroy(outlines);
}

void AddAidsToOverlay() {
  AddSwitch("FPS Counter", &ShowCounter, &HideCounter);
  AddSwitch("Physics Outlines", &ShowOutlines, &HideOutlines);
}

}  // namespace Toolkit
