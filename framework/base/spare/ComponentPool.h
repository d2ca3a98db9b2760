#pragma once
// A pool of components whose stock lies below the pool's object; the first one there is what others are
// copied from.
//
//   class BallPool;
//   class Ball : public MirelUtils::AbstractComponentPoolElement<BallPool> { ... };
//   class BallPool : public MirelUtils::AbstractComponentPool<Ball> {};
#include <algorithm>

#include "engine/scene/World.h"

namespace MirelUtils {

class IComponentPool;

class IComponentPoolElement {
 public:
  virtual ~IComponentPoolElement() = default;
  virtual void OnDepool(IComponentPool* pool) = 0;
  virtual void OnRepool(IComponentPool* pool) = 0;
};

class IComponentPool {
 public:
  virtual ~IComponentPool() = default;
  virtual void Cleanup(IComponentPoolElement* element) = 0;  // it was destroyed while it was out
  virtual IComponentPoolElement* Depool() = 0;
  virtual void Repool(IComponentPoolElement* element) = 0;
};

template <class T>
class AbstractComponentPool : public engine::Component, public IComponentPool {
 public:
  int Count() {  // copies that were made
    if (m_Count < 0) m_Count = std::max(Owner().ChildCount() - 1, 0);
    return m_Count;
  }
  int Maximum() const { return m_Maximum; }  // 0: no limit
  void SetMaximum(int maximum) { m_Maximum = maximum; }
  engine::SceneObject& Transform() const { return Owner(); }

  // Puts it beside the pool's object. None when there are too many already.
  T* Depool() override {
    T* element = Owner().ChildCount() < 2 ? Clone() : Owner().Child(0).template Get<T>().Get();
    if (!element) return nullptr;
    element->Owner().SetParent(Owner().Parent());
    element->OnDepool(this);
    return element;
  }
  void Repool(IComponentPoolElement* element) override {
    T* typed = dynamic_cast<T*>(element);
    if (!typed) return;
    typed->Owner().SetParent(&Owner());
    typed->OnRepool(this);
  }
  void Cleanup(IComponentPoolElement*) override { m_Count = std::max(Count() - 1, 0); }

 private:
  T* Clone() {
    int count = Count();
    if (m_Maximum > 0 && m_Maximum < count) return nullptr;
    engine::SceneObject& first = Owner().Child(0);
    engine::Ref<engine::SceneObject> copy =
        engine::InstantiateAt(&first, first.Position(), first.Rotation(), &Owner());
    copy->SetName(first.Name());
    m_Count = count + 1;
    return copy->Get<T>().Get();
  }
  int m_Count = -1, m_Maximum = 0;
};

// A class that overrides these hooks calls them.
template <class T>
class AbstractComponentPoolElement : public engine::Component, public IComponentPoolElement {
 public:
  engine::SceneObject& Transform() const { return Owner(); }
  void OnDepool(IComponentPool* pool) override { m_Pool = dynamic_cast<T*>(pool); }
  void OnRepool(IComponentPool*) override { m_Pool = nullptr; }
  void OnDestroy() override {
    if (m_Pool) m_Pool->Cleanup(this);
  }

 protected:
  engine::Ref<T> m_Pool;  // while it is out
};

}  // namespace MirelUtils
