#pragma once
// Brings what fingers do to the objects of canvases. The first enabled one works; without one canvases feel
// nothing.
#include <map>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

class FieldVisitor;

class EventSystem : public Component {
 public:
  static Ref<EventSystem> Current();
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void LiftAll();  // fingers that are down click nothing any more

  // What typed text goes to. A press elsewhere drops it.
  Ref<SceneObject> SelectedObject() const { return selected_; }
  void SetSelectedObject(SceneObject* object);

  bool IsPointerOverObject() const;  // some finger is over something that feels it
  bool IsPointerOverObject(int finger) const;
  std::vector<RaycastResult> RaycastAll(const PointerEvent& event) const;  // topmost first

  static void Run();  // for the frame loop

 private:
  void Process();
  void Aim(PointerEvent& event, Vector2 position);
  void Press(PointerEvent& event);
  void Move(PointerEvent& event);
  bool Clicks(const PointerEvent& event) const;
  void Release(PointerEvent& event, bool cancelled);
  void EnterObject(PointerEvent& event, SceneObject* object);
  void Scroll(Vector2 steps);

  int m_DragThreshold = 10;
  struct LastPress {
    Ref<SceneObject> object;
    double time = -1;
    int count = 0;
  };
  std::map<int, std::shared_ptr<PointerEvent>> pointers_;  // shared: a handler may switch this system off
  LastPress lastPress_;
  Ref<SceneObject> selected_;
  bool selecting_ = false;
};

// Calls the method on every active component of the object that has the interface; false when none has. What
// one throws is logged.
template <class T, class... A>
bool SendTo(SceneObject* object, void (T::*method)(A&...), A&... arguments) {
  if (!object || !object->IsActive()) return false;
  Ref<SceneObject> alive(object);
  bool received = false;
  std::vector<Component*> components = object->Components();
  for (Component* component : components) {
    if (!alive) break;
    T* receiver = component->IsActiveAndEnabled() ? dynamic_cast<T*>(component) : nullptr;
    if (!receiver) continue;
    received = true;
    try {
      (receiver->*method)(arguments...);
    } catch (...) {
      ReportException(component);
    }
  }
  return received;
}

// The first object from this one upwards that has an active component with the interface; null when none has.
template <class T>
SceneObject* FindReceiver(SceneObject* object) {
  for (; object; object = object->Parent())
    for (Component* component : object->Components())
      if (component->IsActiveAndEnabled() && dynamic_cast<T*>(component)) return object;
  return nullptr;
}

}  // namespace engine
