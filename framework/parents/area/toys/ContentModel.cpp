/*
 * Answers how much is on the device by asking each disclosed model at the moment of the call, so
 * nothing is cached, and forgets two of the area's stored choices.
 */
#include "framework/parents/area/toys/ContentModel.h"

#include "engine/device/Preferences.h"

using engine::Preferences;

namespace MirelParentsArea {

int IProjectContentModel::GetDownloadedContentCount() {
  int count = 0;
  for (const std::shared_ptr<IContentModel>& model : DisclosedContent())
    count += IsDownloaded(model->DownloadState());
  return count;
}

int IProjectContentModel::GetTotalDownloadedContentSize() {
  int size = 0;
  for (const std::shared_ptr<IContentModel>& model : DisclosedContent())
    if (IsDownloaded(model->DownloadState())) size += model->DownloadSize();
  // Each part was rounded up, so the sum may exceed the true total.
  return size;
}

void IProjectContentModel::ClearPlayerPrefs() const {
  Preferences::Delete(DownloadOverWifiOnlyKey());
  Preferences::Delete(ShowBundlePromosKey());
}

}  // namespace MirelParentsArea
