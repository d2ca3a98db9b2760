#pragma once
// Keeps the answer for five hours; whoever asks later starts a new look-up.
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/sources/DownloadRegionOperation.h"

namespace MirelCore::DownloadRegion {

class DownloadRegionService : public Singleton<DownloadRegionService> {
 public:
  static constexpr const char* kObjectName = "DownloadRegionService - Singleton";
  using Operation = DownloadRegion::DownloadRegionOperation;

  engine::Event<Operation&> OnDownloadRegionOperationCompleteAction;
  std::shared_ptr<Operation> DownloadRegionOperation();

 private:
  void Completed(Operation& operation) { OnDownloadRegionOperationCompleteAction(operation); }
  std::shared_ptr<Operation> m_DownloadRegionOperation;
};

}  // namespace MirelCore::DownloadRegion
