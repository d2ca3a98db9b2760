#pragma once
// Trails for pieces of food that fly. There are only so many: who gets one moves it in each frame, and when he
// doesn't, it is free again.
//
//   Ref<Poolable> lent = TrailPool::Instance()->GetInstance(food->Owner());
//   trail = lent.As<PoolableTrail>();
//   trail = trail->UpdatePosition(place);  // in each frame
#include "engine/render/TrailRenderer.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Simmerly {

class Pool;

class Poolable : public engine::Component {
 public:
  const engine::Ref<engine::SceneObject>& LentTo() const { return lentTo_; }  // none: it is free
  void Lend(engine::SceneObject* owner);
  void Dispose();
  engine::Ref<Simmerly::Pool> Pool;

 protected:
  virtual void NewOwner(engine::SceneObject* /*owner*/) {}

 private:
  engine::Ref<engine::SceneObject> lentTo_;
};

class Pool : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  engine::Ref<Poolable> GetInstance(engine::SceneObject& owner);  // NullInstance when all are taken
  void DisposeInstance(Poolable& instance, const engine::SceneObject& owner);
  engine::Ref<Poolable> Original, NullInstance;
  int AmountOfObjects = 1;

 private:
  std::vector<engine::Ref<Poolable>> instances_;
};
class TrailPool : public Toolkit::SingleBehaviour<TrailPool, Toolkit::SinglePolicy::kAnyClears, Pool> {};

// Beside a TrailRenderer. It is nearly as wide as the food.
class PoolableTrail : public Poolable {
 public:
  virtual engine::Ref<PoolableTrail> UpdatePosition(const engine::Vector3& position);
  void OnLateFrame() override;

 protected:
  void NewOwner(engine::SceneObject* owner) override;

 private:
  bool used_ = false;  // in this frame
};

// Stands in while all are taken, and asks for one on behalf of whom it is lent to.
class NullTrailPoolable : public PoolableTrail {
 public:
  engine::Ref<PoolableTrail> UpdatePosition(const engine::Vector3& position) override;

 protected:
  void NewOwner(engine::SceneObject*) override {}
};

}  // namespace Simmerly
