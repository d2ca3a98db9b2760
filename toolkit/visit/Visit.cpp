/*
 * Leads a toy through its scenes and home again, and ends what belongs to the visit. The static
 * requests of Visit leave their work to one Guide, an object that outlives scenes and whose
 * routines try again each frame until the app is free. isGoingHome and hasLeft shut out new moves,
 * and nextScene holds the move that still waits. End runs the clean-ups, destroys the kept objects
 * and the Guide, and then resets the PerVisit values.
 */
#include "toolkit/visit/Visit.h"

#include <algorithm>
#include <limits>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "framework/app/start/SimpleFlowSceneController.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/navigation/SceneTransition.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;
using MirelNavigation::SceneNavigator;
using VornaletApp::LayerMask;
using VornaletApp::ProjectNavigator;

namespace Toolkit {

namespace {

bool IsAppFree() { return SceneNavigator::Instance() && SceneNavigator::Instance()->IsReady(); }

// Lives as long as the visit, and waits for the app on behalf of scenes that may be gone before it is free.
class Guide : public Component {
 public:
  // Creates the Guide on first use, so a request works even before Begin. ProjectNavigator must
  // exist by then, because its exit event is what leads to Visit::End.
  static Guide& Get() {
    if (!instance_) {
      Ref<SceneObject> object = SceneObject::Create("Visit");
      World::KeepForever(*object);
      instance_ = object->Add<Guide>();
      ProjectNavigator::Instance()->DidExitFromContent.Add(instance_.Get(), &Guide::OnExit);
    }
    return *instance_;
  }
  // For those who only want to look: asking here doesn't create a Guide.
  static const Ref<Guide>& Existing() { return instance_; }
  void OnExit(const Ref<VornaletApp::ContentInfo>&) { Visit::End(); }

  // With a first scene it covers the screen, waits until the app could go home and lets that scene
  // replace all others before it asks to leave. With an empty name it asks right away.
  Routine GoHome(std::string firstScene, float patience) {
    isGoingHome = true;
    if (!firstScene.empty()) {
      co_await ProjectNavigator::Instance()->Cover();
      co_await Until([] { return Visit::CanGoHome(); });
      auto load = Scenes::LoadAsync(firstScene, LoadMode::kSingle);
      co_await load;
      co_await EndOfFrame();
    }
    // Asks once a frame until the app agrees or the time is up. Unscaled time also passes while
    // the game's time stands still. Patience must be above 0, or it never asks; infinity never
    // runs out.
    for (float waited = 0; waited < patience && !Visit::TryGoHome(); co_await EndOfFrame())
      waited += Time::UnscaledDeltaTime();
    // If the patience ran out, this allows moves between scenes and another GoHome again. After a
    // success hasLeft still shuts out moves.
    isGoingHome = false;
  }
  // Keeps the name until the app takes the move, so a later request can still replace it while
  // this waits.
  Routine GoTo() {
    while (!nextScene.empty()) {
      if (isPlain && IsAppFree())
        Scenes::LoadAsync(std::exchange(nextScene, {}), LoadMode::kSingle);
      else if (!isPlain && Visit::TryGoTo(nextScene))
        nextScene.clear();
      co_await NextFrame();
    }
  }

  // isGoingHome holds while the GoHome routine runs; hasLeft is set once the app has agreed to
  // leave and stays set for this Guide.
  bool isGoingHome = false, hasLeft = false;
  std::string nextScene;
  bool isPlain = false;  // it has no controller
  std::vector<Ref<SceneObject>> kept;
  std::vector<Action> cleanUps;

 private:
  static inline Ref<Guide> instance_;
};

// "Kitchen" and "Kitchen.scene" find the same scene.
MirelCore::SceneReference FindScene(const std::string& scene) {
  return VornaletApp::ScopedAssetMap::GetSceneReference(scene.ends_with(".scene") ? scene : scene + ".scene");
}

// Empty as long as no toy with a TagManager is open; the layer lookups then work on an empty list.
std::vector<std::string> Layers() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  if (!navigator || !navigator->ContentInfo() || !navigator->ContentInfo()->TagManager()) return {};
  return navigator->ContentInfo()->TagManager()->Layers();
}

std::vector<PerVisitBase*>& Values() {
  // Never deleted: static PerVisit values add themselves before main, in no fixed order between
  // files, and take themselves off at exit, when a plain static list might already be gone.
  static auto& values = *new std::vector<PerVisitBase*>;
  return values;
}

}  // namespace

// --- The way home

bool Visit::CanGoHome() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  return navigator && navigator->CanNavigateToProject();
}
bool Visit::TryGoHome() {
  Ref<ProjectNavigator> navigator = ProjectNavigator::Instance();
  if (!navigator || !navigator->TryNavigateToProject()) return false;
  // A direct call may come without any Guide; then there is no waiting move to drop.
  if (const Ref<Guide>& guide = Guide::Existing()) {
    guide->hasLeft = true;
    guide->nextScene.clear();
  }
  return true;
}
void Visit::GoHome(float patience) {
  if (!IsGoingHome()) Guide::Get().StartRoutine(Guide::Get().GoHome("", patience));
}
void Visit::GoHomeThrough(const std::string& firstScene) {
  constexpr float kForEver = std::numeric_limits<float>::infinity();
  if (!IsGoingHome()) Guide::Get().StartRoutine(Guide::Get().GoHome(firstScene, kForEver));
}
bool Visit::IsGoingHome() { return Guide::Existing() && Guide::Existing()->isGoingHome; }

// --- From scene to scene

// A second finger may still press a door while the way home has begun.
static void GoSoon(const std::string& scene, bool isPlain) {
  Guide& guide = Guide::Get();
  if (guide.hasLeft || guide.isGoingHome) return;
  guide.isPlain = isPlain;
  // Only a request that finds none waiting starts the routine. If "Kitchen" waits and "Garden" is
  // asked for, just the name changes, and the running routine goes to Garden.
  if (std::exchange(guide.nextScene, scene).empty()) guide.StartRoutine(guide.GoTo());
}
void Visit::GoTo(const std::string& scene) { GoSoon(scene, false); }
void Visit::Open(const std::string& scene) { GoSoon(scene, true); }
bool Visit::TryGoTo(const std::string& scene) {
  if (!IsAppFree()) return false;
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  auto flow = navigator->CurrentSceneController().As<VornaletApp::SimpleFlowSceneController>();
  return flow ? flow->NavigateToScene(FindScene(scene)) : TryGoTo(scene, nullptr, nullptr);
}
bool Visit::TryGoTo(const std::string& scene, MirelNavigation::SceneTransition* out,
                    MirelNavigation::SceneTransition* in) {
  return IsAppFree() &&
         SceneNavigator::Instance()->TryNavigateToScene(FindScene(scene), out, in, nullptr, true, true);
}

Ref<MirelCore::ResourceReference> Visit::Find(const std::string& path) {
  Ref<MirelCore::ResourceReference> reference = VornaletApp::ScopedAssetMap::GetResourceReference(path);
  if (!reference) Log::Error("The toy has no " + path + ".");
  return reference;
}

// --- What belongs to the visit

void Visit::Keep(SceneObject& object) {
  World::KeepForever(object);
  Guide::Get().kept.emplace_back(&object);
}
void Visit::AtEnd(const Action& cleanUp) {
  std::vector<Action>& cleanUps = Guide::Get().cleanUps;
  if (std::find(cleanUps.begin(), cleanUps.end(), cleanUp) == cleanUps.end()) cleanUps.push_back(cleanUp);
}
void Visit::Begin() { Guide::Get(); }
void Visit::End() {
  if (Ref<Guide> guide = Guide::Existing()) {
    Event<> ending;
    // The clean-ups run before the kept objects are destroyed, so they can still use them.
    for (const Action& cleanUp : std::exchange(guide->cleanUps, {})) ending.Add(cleanUp);
    ending();
    for (const Ref<SceneObject>& object : std::exchange(guide->kept, {})) Destroy(object);
    Destroy(&guide->Owner());
  }
  // Comes after the clean-ups, so that a value which one of them writes doesn't reach the next
  // visit. It happens without a Guide, too.
  PerVisitBase::ResetAll();
  if (Ref<MirelAudio::AudioManager> sounds = MirelAudio::AudioManager::Instance())
    sounds->CleanupAudioPlayers();
}

int Visit::NameToLayer(const std::string& name) { return LayerMask::NameToLayer(Layers(), name); }
std::string Visit::LayerToName(int layer) { return LayerMask::LayerToName(Layers(), layer); }
uint32_t Visit::GetMask(const std::vector<std::string>& names) { return LayerMask::GetMask(Layers(), names); }

void VisitButton::Fields(FieldVisitor& f) {
  f.Operation("GoHome", this, &VisitButton::GoHome);
  f.Operation("GoTo", this, &VisitButton::GoTo);
}

PerVisitBase::PerVisitBase() { Values().push_back(this); }
PerVisitBase::~PerVisitBase() { std::erase(Values(), this); }
void PerVisitBase::ResetAll() {
  // Goes through a copy, since a Reset that creates another PerVisit would change the list under
  // the loop.
  for (PerVisitBase* value : std::vector<PerVisitBase*>(Values())) value->Reset();
}

}  // namespace Toolkit
