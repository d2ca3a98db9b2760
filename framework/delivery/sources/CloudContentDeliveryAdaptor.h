/*
 * Specialises the web adaptor for one service by giving it the base address. Constructing an
 * adaptor starts its work at once; FindBaseUrl then reads the options through a delegate, so this
 * code doesn't depend on where settings are kept. That delegate has to be set before the first
 * adaptor is made.
 */
#pragma once
// Bundles from the content-delivery service.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "framework/delivery/sources/WebAssetBundleAdaptor.h"

namespace MirelCore {

// Beside the other settings of a store.
class CloudContentDeliveryOptions : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  const std::string& ProjectId() const { return m_ProjectId; }
  const std::string& BucketId() const { return m_BucketId; }

 private:
  std::string m_ProjectId, m_BucketId;
};

struct CloudContentDeliveryOptionsUtil {
  static inline engine::Delegate<engine::Ref<CloudContentDeliveryOptions>()>
      GetCurrentOptionFunc;  // set at start-up
  static engine::Ref<CloudContentDeliveryOptions> GetCurrentOptions() { return GetCurrentOptionFunc(); }
};

struct CloudContentDeliveryHostProvider {
  static constexpr const char* Host = "https://{PID}.delivery.example.com";
  static std::string GetRequestUrl(const std::string& projectId,
                                   const std::string& bucketId);  // empty without both
};

class CloudContentDeliveryAdaptor : public WebAssetBundleAdaptor {
 public:
  CloudContentDeliveryAdaptor(const AssetBundleMetadata& metadata, bool downloadOnly)
      : WebAssetBundleAdaptor(metadata, downloadOnly, "CCD", "CloudContentDeliveryAdaptor") {
    // Started in this body and not in the base constructor, because virtual calls made during base
    // construction would not reach the FindBaseUrl override below.
    Start(Work());
  }
  AssetBundleAdaptorType AdaptorType() const override { return AssetBundleAdaptorType::CloudContentDelivery; }

 private:
  engine::Routine FindBaseUrl() override;
};

}  // namespace MirelCore
