#include "framework/delivery/sources/WorkingAssetBundleAdaptor.h"

#include "engine/content/Bundle.h"
#include "framework/delivery/bundles/AssetBundleReference.h"

using namespace engine;

namespace MirelCore {

void WorkingAssetBundleAdaptor::Start(Routine work) {
  Ref<AssetBundleLoader> loader = AssetBundleLoader::Instance();
  if (!loader) return;  // the app is quitting
  m_KeepWaiting = true;
  m_Routine = loader->StartRoutine(std::move(work));
}

bool WorkingAssetBundleAdaptor::KeepWaiting() {
  if (m_KeepWaiting && m_Routine.Done())
    Fail("The work on asset bundle " + m_AssetBundleName + " ended by an exception.");
  return m_KeepWaiting;
}

Routine WorkingAssetBundleAdaptor::Open(std::string file) {
  std::shared_ptr<Bundle::OpenRequest> opening = Bundle::OpenAsync(file);
  while (opening->KeepWaiting()) {
    m_Progress = opening->progress;
    co_await NextFrame();
  }
  m_AssetBundle = opening->bundle;
}

void WorkingAssetBundleAdaptor::Fail(const std::string& error, float progress) {
  m_AssetBundle = nullptr;
  m_Error = error;
  m_Progress = progress;
  m_KeepWaiting = false;
}

}  // namespace MirelCore
