/*
 * Names the fields of the app's configuration assets to a visitor and looks that configuration up
 * at run time. ProjectInfo::Instance() goes through ProjectOptions::CurrentProjectOptions(), which
 * asks the platform settings, and keeps the asset it finds. The bundle options search the list of
 * their content library for a module by its type.
 */
#include "framework/app/ways/ProjectInfo.h"

#include "framework/delivery/platform/PlatformSettings.h"

using namespace engine;

namespace VornaletApp {

void ProjectInfo::Fields(FieldVisitor& f) {
  f("m_MainScene", m_MainScene);
  f("m_NavigateToContentScene", m_NavigateToContentScene);
  f("m_NavigateToContentTransition", m_NavigateToContentTransition);
  f("m_NavigateToContentLoadingSpinner", m_NavigateToContentLoadingSpinner);
  f("m_NavigateToProjectScene", m_NavigateToProjectScene);
  f("m_NavigateToProjectTransition", m_NavigateToProjectTransition);
  f("m_NavigateToProjectLoadingSpinner", m_NavigateToProjectLoadingSpinner);
  f("m_NavigateToErrorScene", m_NavigateToErrorScene);
  f("m_NavigateToErrorTransition", m_NavigateToErrorTransition);
  f("m_ProjectAssetBundleNames", m_ProjectAssetBundleNames);
}

Ref<ProjectInfo> ProjectInfo::Instance() {
  static Ref<ProjectInfo> instance;
  // Only a found asset is kept. While there are no options, or they have no ProjectInfo, each call
  // looks again; once it is set, later options are no longer asked.
  if (!instance)
    if (Ref<ProjectOptions> options = ProjectOptions::CurrentProjectOptions())
      instance = options->ProjectInfo();
  return instance;
}

Ref<ProjectOptions> ProjectOptions::CurrentProjectOptions() {
  return MirelPlatform::PlatformUtil::GetSettings<ProjectOptions>();
}
bool ProjectOptions::IsStandalone() { return CurrentProjectOptions().As<StandaloneProjectOptions>().Alive(); }

void BundleProjectOptions::Fields(FieldVisitor& f) {
  ProjectOptions::Fields(f);
  f("m_ContentLibrary", m_ContentLibrary);
}
std::vector<Ref<ContentInfo>> BundleProjectOptions::AllContentInfo() const {
  return m_ContentLibrary ? m_ContentLibrary->ContentInfo() : std::vector<Ref<ContentInfo>>();
}
int BundleProjectOptions::IndexOf(const Type& type) const {
  std::vector<Ref<ContentInfo>> all = AllContentInfo();
  // Empty entries are passed over but still counted, so the result fits AllContentInfo(): in
  // {none, A} the index of A is 1.
  for (size_t i = 0; i < all.size(); ++i)
    if (all[i] && *all[i]->GetType().info == *type.info) return static_cast<int>(i);
  return -1;
}
Ref<ContentInfo> BundleProjectOptions::GetContentInfo(const Type& type) const {
  int index = IndexOf(type);
  // Builds the list a second time, so the index holds only if the library gives the same list in
  // both calls.
  return index < 0 ? Ref<ContentInfo>() : AllContentInfo()[index];
}

void StandaloneProjectOptions::Fields(FieldVisitor& f) {
  ProjectOptions::Fields(f);
  f("m_ContentInfo", m_ContentInfo);
}

}  // namespace VornaletApp
