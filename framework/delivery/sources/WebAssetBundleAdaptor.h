#pragma once
// Bundles that come from a web server. They are kept in the bundle cache and opened there; one that is there
// already needs no network.
#include <initializer_list>

#include "framework/delivery/bundles/AssetBundleMap.h"
#include "framework/delivery/sources/WorkingAssetBundleAdaptor.h"

namespace engine {
class WebRequest;
}

namespace MirelCore {

class WebAssetBundleAdaptor : public WorkingAssetBundleAdaptor {
 public:
  static std::string CombineUrl(std::initializer_list<std::string> parts);  // one slash between two of them

 protected:
  WebAssetBundleAdaptor(const AssetBundleMetadata& metadata, bool downloadOnly, const char* shortName,
                        const char* longName)
      : WorkingAssetBundleAdaptor(metadata.Name, downloadOnly),
        m_Metadata(metadata),
        m_ShortName(shortName),
        m_LongName(longName) {}
  engine::Routine Work();
  // Finds out below which address all bundles lie: m_BaseUrl. None when there is no such address.
  virtual engine::Routine FindBaseUrl() = 0;
  std::string m_BaseUrl;

 private:
  void FailAs(const std::string& error, float progress = -1);
  engine::Routine Download();
  engine::Routine OpenCached();

  AssetBundleMetadata m_Metadata;
  const char *m_ShortName, *m_LongName;  // in errors, and in the log
  std::shared_ptr<engine::WebRequest> m_WebRequest;
};

// A metadata without which nothing can be fetched: "missing" what? Empty when it is complete.
std::string MissingIn(const AssetBundleMetadata& metadata);

}  // namespace MirelCore
