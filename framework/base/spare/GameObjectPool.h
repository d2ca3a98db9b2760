#pragma once
// Objects made ahead from templates, handed out and taken back.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace MirelUtils {

class GameObjectPool : public engine::Component {
 public:
  // What happens when all are out: nothing is given, the oldest one is given again, or one more is made.
  enum class ExhaustBehaviour { Ignore, UseOldest, Grow };
  using Object = engine::Ref<engine::SceneObject>;

  // None without a template (said in the log). Throws std::invalid_argument without a parent.
  static engine::Ref<GameObjectPool> Create(const Object& prefab, int poolSize, const Object& parent);
  static engine::Ref<GameObjectPool> Create(const std::vector<Object>& prefabs, int poolSize,
                                            const Object& parent);

  bool ApplyRandomScaling = false;
  engine::Vector2 ScaleRange{1, 1};  // smallest and largest
  ExhaustBehaviour ExhaustionBehaviour = ExhaustBehaviour::UseOldest;

  int PoolSize() const { return m_PoolSize; }  // all that were made
  const std::vector<Object>& ActivePool();     // those that are out, the oldest first
  const Object& InactivePool() const { return m_InactivePool; }
  Object GetActiveAt(int idx);  // none outside of the list

  Object Spawn(const engine::Vector3& position);
  Object Spawn(const engine::Vector3& position, const engine::Vector3& eulerAngles);
  void Destroy(Object object);  // back into the stock
  void DestroyAll() { SetActiveCount(0); }
  void SetActiveCount(int activeCount);  // takes back the newest, or gives out more

 private:
  void Initialize(const std::vector<Object>& prefabs, int poolSize);
  void AddToStock(const Object& prefab, int id);
  void MakeRoom();
  int m_PoolSize = 0;
  std::vector<Object> m_ActivePool;
  Object m_InactivePool;
};

// Components of pooled objects that want to know their pool.
class IPooledObject {
 public:
  virtual ~IPooledObject() = default;
  virtual void SetGameObjectPool(MirelUtils::GameObjectPool* pool) = 0;
  virtual void Destroy() = 0;
};

// Goes back by itself, some seconds after each time it was given out.
class SimplePooledObject : public engine::Component, public IPooledObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  float MaxDuration() const { return m_MaxDuration; }
  void SetMaxDuration(float seconds) { m_MaxDuration = seconds; }
  void SetGameObjectPool(MirelUtils::GameObjectPool* pool) override { m_GameObjectPool = pool; }
  void Destroy() override;

 private:
  float m_MaxDuration = 1;
  engine::Ref<GameObjectPool> m_GameObjectPool;
};

}  // namespace MirelUtils
