/*
 * Builds the address that bundles are requested from, out of the project and bucket in the current
 * settings.
 */
#include "framework/delivery/sources/CloudContentDeliveryAdaptor.h"

#include "engine/core/Fields.h"
#include "engine/core/Text.h"

using namespace engine;

namespace MirelCore {

void CloudContentDeliveryOptions::Fields(FieldVisitor& f) {
  f("m_ProjectId", m_ProjectId);
  f("m_BucketId", m_BucketId);
}

std::string CloudContentDeliveryHostProvider::GetRequestUrl(const std::string& projectId,
                                                            const std::string& bucketId) {
  // Both identifiers are part of the address, so one without the other gives nothing.
  if (projectId.empty() || bucketId.empty()) return {};
  return Replace(Host, "{PID}", projectId) + "/client_api/v1/buckets/" + bucketId +
         "/entry_by_path/content/?path=";
}

Routine CloudContentDeliveryAdaptor::FindBaseUrl() {
  if (Ref<CloudContentDeliveryOptions> options = CloudContentDeliveryOptionsUtil::GetCurrentOptions())
    m_BaseUrl = CloudContentDeliveryHostProvider::GetRequestUrl(options->ProjectId(), options->BucketId());
  // Nothing is awaited; this makes the function a coroutine, as its return type needs. Without
  // options m_BaseUrl stays as it was.
  co_return;
}

}  // namespace MirelCore
