/*
 * Shares one look-up among all callers: whoever asks while it runs or its answer is fresh gets the
 * same operation.
 */
#include "framework/delivery/sources/DownloadRegionService.h"

#include "engine/core/Time.h"

using namespace engine;

namespace MirelCore::DownloadRegion {

// In milliseconds, 18,000,000 in all, counted from the start of the look-up and not from its end.
static constexpr int64_t kAnswerLasts = 5 * 3600 * 1000;

std::shared_ptr<DownloadRegionService::Operation> DownloadRegionService::DownloadRegionOperation() {
  if (!m_DownloadRegionOperation || m_DownloadRegionOperation->IsExpired())
    m_DownloadRegionOperation = Operation::Start(this, Clock::UtcMilliseconds() + kAnswerLasts,
                                                 {this, &DownloadRegionService::Completed});
  return m_DownloadRegionOperation;
}

}  // namespace MirelCore::DownloadRegion
