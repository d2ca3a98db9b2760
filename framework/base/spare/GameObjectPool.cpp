/*
 * Copies templates ahead of need and keeps the stock under an inactive child object, so parentage
 * decides whether a copy is in stock. Spawn moves a copy under the pool's own object and appends
 * it to the active list; Destroy moves it back and removes it from the list. When the stock is
 * empty, Spawn first lets MakeRoom act on ExhaustionBehaviour, and gives none if that yields
 * nothing.
 */
#include "framework/base/spare/GameObjectPool.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelUtils {

// --- Making

Ref<GameObjectPool> GameObjectPool::Create(const Object& prefab, int poolSize, const Object& parent) {
  return Create(prefab ? std::vector<Object>{prefab} : std::vector<Object>(), poolSize, parent);
}

Ref<GameObjectPool> GameObjectPool::Create(const std::vector<Object>& prefabs, int poolSize,
                                           const Object& parent) {
  if (!parent) throw std::invalid_argument("Could not create GameObjectPool: parent cannot be null");
  if (prefabs.empty()) {
    Log::Error("Failed to create MirelUtils.GameObjectPool: No prefab");
    return nullptr;
  }
  const std::string& first = prefabs[0]->Name();
  std::string name = prefabs.size() == 1 ? Format("Pool - {0}", first)
                                         : Format("Random Pool - {0} (+{1} more)", first, prefabs.size() - 1);
  Ref<GameObjectPool> pool = SceneObject::Create(name, parent.Get())->Add<GameObjectPool>();
  pool->Initialize(prefabs, poolSize);
  return pool;
}

void GameObjectPool::Initialize(const std::vector<Object>& prefabs, int poolSize) {
  m_PoolSize = std::max(poolSize, 0);
  m_InactivePool = SceneObject::Create("Inactive Pool", &Owner());
  m_InactivePool->SetActive(false);
  // Each copy draws its template at random, so a small pool may lack some of the prefabs.
  for (int id = 0; id < m_PoolSize; ++id)
    AddToStock(prefabs[Random::Range(0, static_cast<int>(prefabs.size()))], id);
}

void GameObjectPool::AddToStock(const Object& prefab, int id) {
  Object copy = Instantiate(prefab, m_InactivePool.Get());
  const std::string& name = prefab->Name();
  // Cuts an earlier suffix, since Grow copies objects that are already pooled: "Ball (Pooled)
  // #003" copied with id 10 becomes "Ball (Pooled) #010".
  copy->SetName(Format("{0} (Pooled) #{1:D3}", name.substr(0, name.find(" (Pooled)")), id));
  // Inactive ones must be included, as the copy already lies under the inactive stock object.
  for (const Ref<IPooledObject>& pooled : copy->GetAllBelow<IPooledObject>(Inactive::kInclude))
    pooled->SetGameObjectPool(this);
}

// --- Giving out and taking back

const std::vector<GameObjectPool::Object>& GameObjectPool::ActivePool() {
  std::erase(m_ActivePool, nullptr);  // objects that were destroyed for good
  return m_ActivePool;
}

GameObjectPool::Object GameObjectPool::GetActiveAt(int idx) {
  return idx >= 0 && idx < static_cast<int>(ActivePool().size()) ? m_ActivePool[idx] : nullptr;
}

void GameObjectPool::MakeRoom() {
  if (ActivePool().empty()) return;
  if (ExhaustionBehaviour == ExhaustBehaviour::UseOldest) Destroy(m_ActivePool.front());
  // The prefabs are not kept after Initialize, so an object that is out serves as template. Ids
  // start at 0, so the old size is the next free id.
  if (ExhaustionBehaviour == ExhaustBehaviour::Grow)
    AddToStock(m_ActivePool[Random::Range(0, static_cast<int>(m_ActivePool.size()))], m_PoolSize++);
}

GameObjectPool::Object GameObjectPool::Spawn(const Vector3& position) {
  if (m_InactivePool->ChildCount() == 0) MakeRoom();
  int count = m_InactivePool->ChildCount();
  if (count == 0) return nullptr;
  Object object = &m_InactivePool->Child(count - 1);
  object->SetParent(&Owner());
  object->SetPosition(position);
  m_ActivePool.push_back(object);
  if (ApplyRandomScaling) object->SetLocalScale(Random::Range(ScaleRange.x, ScaleRange.y));
  return object;
}

GameObjectPool::Object GameObjectPool::Spawn(const Vector3& position, const Vector3& eulerAngles) {
  Object object = Spawn(position);
  if (object) object->SetEulerAngles(eulerAngles);
  return object;
}

// Takes the reference by value: callers pass the front or back of m_ActivePool itself, which the
// erase would change while still comparing against it.
void GameObjectPool::Destroy(Object object) {
  object->SetParent(m_InactivePool.Get());
  std::erase(m_ActivePool, object);
}

void GameObjectPool::SetActiveCount(int activeCount) {
  // The limit is the present size, so asking 15 of a pool of 10 gives at most 10. The stock check
  // below keeps Spawn from reusing or growing.
  size_t wanted = static_cast<size_t>(Clamp(activeCount, 0, m_PoolSize));
  while (ActivePool().size() < wanted && m_InactivePool->ChildCount() > 0) Spawn({});
  while (ActivePool().size() > wanted) Destroy(m_ActivePool.back());
}

// --- SimplePooledObject

void SimplePooledObject::Fields(FieldVisitor& f) {
  f("m_MaxDuration", m_MaxDuration);
  f.Operation("Destroy", this, &SimplePooledObject::Destroy);
}

void SimplePooledObject::OnEnable() {
  // A call left over from an earlier outing would end this one too soon: with 5 seconds, back at 2
  // and out again at 3, it would strike at 5 instead of 8.
  CancelCalls("Destroy");
  CallAfter(m_MaxDuration, "Destroy");
}

void SimplePooledObject::Destroy() {
  if (m_GameObjectPool) m_GameObjectPool->Destroy(&Owner());
}

}  // namespace MirelUtils
