#pragma once
// One visit of a toy: from the moment when the app opens it until it is gone again.
//
//   Visit::GoHome();                                 // to the app's menu, as soon as the app can
//   Visit::GoTo("Kitchen");                          // to another scene of the toy
//   auto table = Visit::Load<CurveTable>("Moves.asset");
//   Visit::Keep(Owner());                            // lives on from scene to scene
//   static inline PerVisit<int> healed{0};           // every visit begins with 0
//
// Whatever lives longer than a scene ends with the visit, however the child leaves.
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

namespace MirelNavigation {
class SceneTransition;
}

namespace Toolkit {

class Visit {
 public:
  // --- The way home
  static bool CanGoHome();
  // Now; false when the app is busy.
  static bool TryGoHome();
  // As soon as the app can, at most so many seconds later. Asking twice changes nothing.
  static void GoHome(float patience = 5);
  // The same through the toy's first scene, which takes the place of all others at once: for toys that have
  // much to put away. It waits there as long as it takes.
  static void GoHomeThrough(const std::string& firstScene);
  static bool IsGoingHome();

  // --- From scene to scene: "Kitchen" is Kitchen.scene in the toy's folder. The scene before is gone then.
  // The scene's SimpleFlowSceneController, if it has one, brings its transitions.
  // Waits while the app is busy with another one. Asked again meanwhile, it goes to the last one.
  static void GoTo(const std::string& scene);
  // Now; false when the app is busy.
  static bool TryGoTo(const std::string& scene);
  // With transitions that it owns from then on; false, with them left alone, when the app is busy.
  static bool TryGoTo(const std::string& scene, MirelNavigation::SceneTransition* out,
                      MirelNavigation::SceneTransition* in);

  // The same for scenes without a controller, by name: "Drivlo_Menu".
  static void Open(const std::string& scene);

  // --- Assets by their path in the toy's folder. None, and said in the log, when there is no such thing.
  template <class T>
  static engine::Ref<T> Load(const std::string& path) {
    engine::Ref<MirelCore::ResourceReference> reference = Find(path);
    return reference ? MirelCore::ResourceReferenceLoader::Load<T>(reference.Get())->template Asset<T>()
                     : engine::Ref<T>();
  }
  // To be awaited; none when there is no such thing.
  template <class T>
  static MirelCore::ResourceReferenceLoader::Request LoadAsync(const std::string& path) {
    engine::Ref<MirelCore::ResourceReference> reference = Find(path);
    return reference ? MirelCore::ResourceReferenceLoader::LoadAsync<T>(reference.Get()) : nullptr;
  }
  static bool Has(const std::string& path) {
    return VornaletApp::ScopedAssetMap::GetResourceReference(path).Alive();
  }

  // --- What belongs to the visit
  static void Keep(engine::SceneObject& object);
  // Called once when it ends. The same function or method is called once, however often it was added.
  static void AtEnd(const engine::Action& cleanUp);
  // ToyInfo calls the first and the app the second one; tests do, too.
  static void Begin();
  static void End();

  // --- The toy's own names of the layers
  static int NameToLayer(const std::string& name);
  static std::string LayerToName(int layer);
  static uint32_t GetMask(const std::vector<std::string>& names);

 private:
  static engine::Ref<MirelCore::ResourceReference> Find(const std::string& path);
};

// Operations for buttons that content places.
class VisitButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void GoHome() { Visit::GoHome(); }
  void GoTo(const std::string& scene) { Visit::GoTo(scene); }
};

class PerVisitBase {
 public:
  PerVisitBase(const PerVisitBase&) = delete;
  static void ResetAll();

 protected:
  PerVisitBase();
  virtual ~PerVisitBase();
  virtual void Reset() = 0;
};

// A static value that begins anew with each visit.
template <class T>
class PerVisit final : public PerVisitBase {
 public:
  PerVisit() = default;
  explicit PerVisit(T start) : start_(start), value_(std::move(start)) {}
  PerVisit& operator=(T value) {
    value_ = std::move(value);
    return *this;
  }
  operator const T&() const { return value_; }
  T& operator*() { return value_; }
  T* operator->() { return &value_; }

 private:
  void Reset() override { value_ = start_; }
  T start_{}, value_{};
};

}  // namespace Toolkit
