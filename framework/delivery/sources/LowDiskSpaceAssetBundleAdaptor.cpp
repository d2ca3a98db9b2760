#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"

#include "engine/core/Log.h"

using namespace engine;

namespace MirelCore {

static void Say(const char* what) {
  Log::Info(std::string("MirelCore.AssetBundles.LowDiskSpaceAssetBundleAdaptor-> ") + what);
}

void LowDiskSpaceAssetBundleAdaptor::OnRuntimeSetCallback() { Say("OnRuntimeSetCallback"); }

LowDiskSpaceAssetBundleAdaptor::LowDiskSpaceAssetBundleAdaptor(std::unique_ptr<IAssetBundleAdaptor> adaptor)
    : m_Adaptor(std::move(adaptor)) {
  if (!m_Adaptor)
    Log::Warning(
        "MirelCore.AssetBundles.LowDiskSpaceAssetBundleAdaptor-> adaptor instance passed to constructor is "
        "null.");
}

LowDiskSpaceAssetBundleAdaptor::~LowDiskSpaceAssetBundleAdaptor() { Say("Dispose"); }

void LowDiskSpaceAssetBundleAdaptor::Cancel() {
  Say("Cancel");
  m_IsCancelled = true;
}

bool LowDiskSpaceAssetBundleAdaptor::KeepWaiting() {
  if (!m_Adaptor) return false;
  if (!m_IsCancelled && !m_Adaptor->CanSkipLowDiskSpaceCheck() && IsDiskSpaceLow && IsDiskSpaceLow())
    Cancel();
  return !m_IsCancelled && m_Adaptor->KeepWaiting();
}

// Without an adaptor there is no bundle: that must not pass for success.
std::string LowDiskSpaceAssetBundleAdaptor::Error() const {
  if (!m_Adaptor) return "There is no adaptor for this asset bundle.";
  return m_IsCancelled ? LowDiskSpaceError : m_Adaptor->Error();
}

std::shared_ptr<Bundle> LowDiskSpaceAssetBundleAdaptor::AssetBundle() const {
  return m_Adaptor ? m_Adaptor->AssetBundle() : nullptr;
}
AssetBundleAdaptorType LowDiskSpaceAssetBundleAdaptor::AdaptorType() const {
  return m_Adaptor ? m_Adaptor->AdaptorType() : AssetBundleAdaptorType::Unknown;
}
std::string LowDiskSpaceAssetBundleAdaptor::AssetBundleName() const {
  return m_Adaptor ? m_Adaptor->AssetBundleName() : std::string();
}
float LowDiskSpaceAssetBundleAdaptor::Progress() const { return m_Adaptor ? m_Adaptor->Progress() : 0; }
bool LowDiskSpaceAssetBundleAdaptor::CanSkipLowDiskSpaceCheck() const {
  return m_Adaptor && m_Adaptor->CanSkipLowDiskSpaceCheck();
}

}  // namespace MirelCore
