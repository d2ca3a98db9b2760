#pragma once
// The base of everybody who lives in the house, and of the plain objects that do one job for them.
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/core/Type.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/game/Bus.h"
#include "modules/Hushwick/game/CBArea.h"
#include "toolkit/visit/Visit.h"

namespace Hushwick {

using Toolkit::PerVisit;

class Container : public engine::Component {
 public:
  // What the room's camera shows: x of the left edge, y of the top edge, x of the right edge.
  static inline engine::Vector3 screenBounds;
  static inline float rightCameraEdge = 0, screenBottom = 0;
  static void UpdateScreenBounds();

  // The area of that name on the object itself. The first form says in the log when there is none.
  CBArea* GetCBArea(const std::string& areaName) const { return GetCBAreaForTransform(areaName, Owner()); }
  static CBArea* GetCBAreaForTransform(const std::string& areaName, const engine::SceneObject& object);
  CBArea* GetCBAreaOptional(const std::string& areaName) const { return FindArea(areaName, Owner()); }
  static CBArea* FindArea(const std::string& areaName, const engine::SceneObject& object);

  // Stops all listening. Overrides call it.
  void OnDisable() override;

 protected:
  // Until the component is disabled: call it in OnEnable.
  template <class... A, class T, class B, class... P>
  void Listen(const Message<A...>& event, T* self, void (B::*method)(P...)) {
    static_assert(std::is_same_v<Message<A...>, Message<std::decay_t<P>...>>, "It carries something else.");
    Listen(std::string(event.name), self, method);
  }
  template <class T, class B, class... P>
  void Listen(const std::string& name, T* self, void (B::*method)(P...)) {
    engine::Delegate<void(std::decay_t<P>...)> listener;
    if constexpr ((std::is_same_v<P, std::decay_t<P>> && ...))
      listener = {self, method};
    else
      listener = {self, [self, method](std::decay_t<P>... a) { (self->*method)(a...); }};
    Bus::AddListener(name, listener);
    listening_.push_back(std::make_unique<Subscription<std::decay_t<P>...>>(name, listener));
  }
  // One name only, before the component is disabled.
  template <class... A>
  void StopListening(const Message<A...>& event) {
    StopListening(std::string(event.name));
  }
  void StopListening(const std::string& name);

 private:
  struct AnySubscription {
    explicit AnySubscription(std::string name) : name(std::move(name)) {}
    virtual ~AnySubscription() = default;
    std::string name;
  };
  template <class... A>
  struct Subscription : AnySubscription {
    Subscription(std::string name, engine::Delegate<void(A...)> listener)
        : AnySubscription(std::move(name)), listener(std::move(listener)) {}
    ~Subscription() override { Bus::RemoveListener(name, listener); }
    engine::Delegate<void(A...)> listener;
  };
  std::vector<std::unique_ptr<AnySubscription>> listening_;
};

// One job of an actor, that the actor makes in code and keeps.
class LightComponentBase {
 public:
  explicit LightComponentBase(engine::SceneObject* transform = nullptr) : myTransform(transform) {}
  virtual ~LightComponentBase() = default;
  LightComponentBase(const LightComponentBase&) = delete;

 protected:
  engine::Ref<engine::SceneObject> myTransform;
};

// Whether one of the tagged objects has an area that meets ours.
class ContainsCBArea : public LightComponentBase {
 public:
  ContainsCBArea(engine::SceneObject* transform, CBArea* myCBArea, std::string gameObjectTag,
                 std::string otherAreaName)
      : LightComponentBase(transform),
        area_(myCBArea),
        tag_(std::move(gameObjectTag)),
        otherName_(std::move(otherAreaName)) {}
  void UpdateAreas();
  bool Contains();

 private:
  engine::Ref<CBArea> area_;
  std::string tag_, otherName_;
  std::vector<engine::Ref<CBArea>> others_;
};

// The tagged objects that stand in an area.
class ContainsObjectWithTag : public LightComponentBase {
 public:
  ContainsObjectWithTag(engine::SceneObject* transform, CBArea* containsArea, std::string tagName)
      : LightComponentBase(transform), area_(containsArea), tag_(std::move(tagName)) {}
  std::vector<engine::Ref<engine::SceneObject>> TestObjectsInside() const;

 private:
  engine::Ref<CBArea> area_;
  std::string tag_;
};

// Tells when the first of them comes in, and when the last one has left.
class ContainsObjectWithTagContinuous : public LightComponentBase {
 public:
  using ObjectDelegate = engine::Delegate<void(engine::SceneObject&)>;
  ContainsObjectWithTagContinuous(engine::SceneObject* transform, CBArea* containsArea, std::string tagName);
  ObjectDelegate ObjectEnteredCallback, ObjectExitedCallback;
  void Update();  // the owner calls it in each frame
  void UpdateTestObjects();

 private:
  engine::Ref<CBArea> area_;
  std::string tag_;
  std::vector<engine::Ref<engine::SceneObject>> objects_, inside_;
};

// One of all that are in the scene, by chance. None, and said in the log, when there is none.
struct GetRandomObjectOfType {
  template <class T>
  static engine::Ref<T> FindRandomObject() {
    std::vector<engine::Ref<T>> objects = engine::World::FindAll<T>();
    if (objects.empty()) engine::Log::Info("No objects of type " + engine::ClassName(typeid(T)) + " found");
    return objects.empty() ? engine::Ref<T>() : objects[AnyOf(objects.size())];
  }
  static size_t AnyOf(size_t count);
};
struct GetPositionOfObjectWithTag {
  static engine::Ref<engine::SceneObject> FindObject(const std::string& tag);
  static float GetX(const std::string& tag) { return FindObject(tag)->Position().x; }
  static float GetY(const std::string& tag) { return FindObject(tag)->Position().y; }
};

struct VTouch;

// Tells when a carried thing's finger comes into an area and leaves it.
class ContainsTouch : public LightComponentBase {
 public:
  ContainsTouch(engine::SceneObject* transform, CBArea* area) : LightComponentBase(transform), area_(area) {}
  engine::Action TouchEnteredCallback, TouchExitedCallback;
  // `offset` is how far above the finger the thing is held.
  void CheckTouchInside(const VTouch& touch, float offset);
  void Reset() { inside_ = false; }
  bool IsInside() const { return inside_; }

 private:
  engine::Ref<CBArea> area_;
  bool inside_ = false;
};

}  // namespace Hushwick
