/*
 * Queues requests for flip-books and loads them one at a time in a routine that runs for ever.
 * Load finds or makes the shared operation for a guid and queues it; RunOperations picks the first
 * in order, and Run fills in the asset. The cache holds operations weakly, so they live through
 * their holders and the queue. When one dies it raises a flag, on which the routine releases
 * unused assets.
 */
#include "framework/pictures/flipbooks/onelayer/MeshLoader.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Time.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

using namespace engine;
using MirelCore::ResourceReference;
using MirelCore::ResourceReferenceLoader;

namespace MirelEngine {

MeshLoadOperation::~MeshLoadOperation() { MeshLoader::UnloadUnusedAssetsFlag = true; }

void MeshLoadOperation::Cancel() {
  if (State != MeshLoadOperationState::Done) State = MeshLoadOperationState::Cancelled;
}

// With descending order, 5 against 2 gives false == false, so 5 goes first. Full equality gives
// false both ways, which sorting requires.
bool MeshLoadOperation::GoesBefore(const MeshLoadOperation& other) const {
  constexpr auto kAscending = MeshLoadOperationSortOrder::Ascending;
  if (Priority != other.Priority) return (Priority < other.Priority) == (PrioritySortOrder == kAscending);
  if (Timestamp == other.Timestamp) return false;
  return (Timestamp < other.Timestamp) == (TimestampSortOrder == kAscending);
}

MeshLoader::Operation MeshLoader::Find(const std::string& assetGuid) {
  auto found = m_CachedOperations.find(assetGuid);
  return found == m_CachedOperations.end() ? nullptr : found->second.lock();
}

MeshLoader::Operation MeshLoader::Load(const std::string& assetGuid, int priority) {
  Operation operation = Find(assetGuid);
  if (!operation) {
    operation = std::make_shared<MeshLoadOperation>();
    operation->AssetGuid = assetGuid;
    operation->Priority = priority;
    m_CachedOperations[assetGuid] = operation;
  }
  operation->Priority = std::max(operation->Priority, priority);
  // Asking again renews the time, which moves the operation among those of equal priority.
  operation->Timestamp = Time::RealtimeSinceStartup();
  if (operation->State == MeshLoadOperationState::Cancelled)
    operation->State = MeshLoadOperationState::Unknown;
  // A cancelled operation that is revived may still be in the queue, which is only cleaned when
  // sorted. It must not be added twice.
  bool waits =
      std::find(m_ActiveOperations.begin(), m_ActiveOperations.end(), operation) != m_ActiveOperations.end();
  if (!operation->IsOver() && !waits) m_ActiveOperations.push_back(operation);
  return operation;
}

void MeshLoader::CancelAllLoadOperations() {
  for (const Operation& operation : m_ActiveOperations) operation->Cancel();
}

void MeshLoader::SortActiveOperations() {
  std::erase_if(m_ActiveOperations, [](const Operation& o) { return o->IsOver(); });
  std::stable_sort(m_ActiveOperations.begin(), m_ActiveOperations.end(),
                   [](const Operation& a, const Operation& b) { return a->GoesBefore(*b); });
}

Routine MeshLoader::RunOperations() {
  for (;;) {
    SortActiveOperations();
    if (m_ActiveOperations.empty()) {
      // Without this wait an empty queue would spin without ever giving control back.
      co_await NextFrame();
    } else {
      // It may be cancelled before the store answers: the next one doesn't wait for that.
      Operation first = m_ActiveOperations.front();
      StartRoutine(Run(first));
      co_await first;
      // Drops the queue's hold on the finished operation before the flag is checked; the local one
      // ended with the block.
      SortActiveOperations();
    }
    // Reset before the release starts, so that an operation dropped meanwhile causes another
    // round.
    if (!std::exchange(UnloadUnusedAssetsFlag, false)) continue;
    std::erase_if(m_CachedOperations, [](const auto& entry) { return entry.second.expired(); });
    std::shared_ptr<Waitable> unload =
        OnUnloadUnusedAssets ? OnUnloadUnusedAssets() : Resources::ReleaseUnused();
    // No further load is started until the release is through.
    co_await unload;
  }
}

Routine MeshLoader::Run(Operation operation) {
  operation->State = MeshLoadOperationState::Running;
  Ref<ResourceReference> reference = MakeAsset<ResourceReference>(operation->AssetGuid);
  auto request = ResourceReferenceLoader::LoadAsync<MeshAnimationAsset>(reference.Get());
  co_await request;
  // A result that arrives after cancelling is dropped.
  if (operation->State == MeshLoadOperationState::Cancelled) co_return;
  // The asset must be in place before the state says Done, as that ends the wait of those who use
  // it.
  operation->Asset = request->Asset<MeshAnimationAsset>();
  operation->State = MeshLoadOperationState::Done;
}

}  // namespace MirelEngine
