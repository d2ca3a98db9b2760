#pragma once
// What adaptors that work in a routine have in common.
#include "engine/core/Routine.h"
#include "framework/delivery/sources/AssetBundleAdaptor.h"

namespace MirelCore {

class WorkingAssetBundleAdaptor : public IAssetBundleAdaptor {
 public:
  ~WorkingAssetBundleAdaptor() override { m_Routine.Stop(); }

  bool KeepWaiting() override;
  std::shared_ptr<engine::Bundle> AssetBundle() const override { return m_AssetBundle; }
  std::string AssetBundleName() const override { return m_AssetBundleName; }
  std::string Error() const override { return m_Error; }
  float Progress() const override { return m_Progress; }
  bool CanSkipLowDiskSpaceCheck() const override { return m_IsCached; }

 protected:
  WorkingAssetBundleAdaptor(std::string name, bool downloadOnly)
      : m_AssetBundleName(std::move(name)), m_DownloadOnly(downloadOnly) {}
  // Called at the end of the constructors. The work ends with Finish or Fail.
  void Start(engine::Routine work);
  engine::Routine Open(std::string file);  // as m_AssetBundle; none when it is missing or damaged
  void Finish() {
    m_Progress = 1;
    m_KeepWaiting = false;
  }
  void Fail(const std::string& error, float progress = -1);

  std::shared_ptr<engine::Bundle> m_AssetBundle;
  std::string m_AssetBundleName, m_Error;
  bool m_DownloadOnly = false, m_KeepWaiting = false, m_IsCached = true;
  float m_Progress = 0;

 private:
  engine::Routine m_Routine;
};

}  // namespace MirelCore
