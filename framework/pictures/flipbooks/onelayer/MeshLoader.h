#pragma once
// Loads flip-books on demand, one after another: the most urgent first, and of those the one asked for last.
// A loaded one stays as long as somebody holds its operation.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "framework/base/objects/Singleton.h"
#include "framework/pictures/flipbooks/onelayer/MeshAnimationAsset.h"

namespace MirelEngine {

enum class MeshLoadOperationState { Unknown, Running, Cancelled, Done };
enum class MeshLoadOperationSortOrder { Descending, Ascending };

// Everybody who asked for the same asset holds the same one. A routine may wait for it:
// `co_await operation;`.
class MeshLoadOperation : public engine::Waitable {
 public:
  ~MeshLoadOperation() override;
  engine::Ref<MeshAnimationAsset> Asset;  // none until it is loaded, or when it can't be
  std::string AssetGuid;
  int Priority = 0;  // the highest that anybody asked for
  MeshLoadOperationState State = MeshLoadOperationState::Unknown;
  double Timestamp = 0;  // of the latest request
  // Which ones go first: those with the higher or the lower priority; of equal ones the later or the earlier.
  static inline MeshLoadOperationSortOrder PrioritySortOrder = MeshLoadOperationSortOrder::Descending,
                                           TimestampSortOrder = MeshLoadOperationSortOrder::Descending;
  bool GoesBefore(const MeshLoadOperation& other) const;
  bool IsOver() const {
    return State == MeshLoadOperationState::Cancelled || State == MeshLoadOperationState::Done;
  }
  bool KeepWaiting() override { return !IsOver(); }
  void Cancel();
};

class MeshLoader : public MirelCore::Singleton<MeshLoader> {
 public:
  static constexpr const char* kObjectName = "MeshLoader";
  using Operation = std::shared_ptr<MeshLoadOperation>;
  void OnStart() override { StartRoutine(RunOperations()); }

  // A load that found nothing isn't tried again while somebody holds it; a cancelled one is.
  Operation Load(const std::string& assetGuid, int priority = 0);
  Operation Find(const std::string& assetGuid);  // null when nobody holds it
  void CancelAllLoadOperations();
  const std::vector<Operation>& ActiveOperations() const { return m_ActiveOperations; }

  // Once nobody holds an operation any more, what it loaded is freed: by this, or by the resource store.
  engine::Delegate<std::shared_ptr<engine::Waitable>()> OnUnloadUnusedAssets;
  static inline bool UnloadUnusedAssetsFlag = false;

 private:
  engine::Routine RunOperations();
  engine::Routine Run(Operation operation);
  void SortActiveOperations();
  std::vector<Operation> m_ActiveOperations;
  std::map<std::string, std::weak_ptr<MeshLoadOperation>> m_CachedOperations;
};

}  // namespace MirelEngine
