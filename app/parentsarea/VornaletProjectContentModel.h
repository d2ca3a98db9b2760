#pragma once
// The bundle's play modules for the parents' area: the menu knows which there are, the downloader how they
// do.
#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "framework/delivery/downloads/DownloadItem.h"
#include "framework/parents/area/toys/ContentModel.h"

namespace VornaletBundle {

class VornaletContentModel : public MirelParentsArea::IContentModel {
 public:
  using Item = MirelContentDownloader::DownloadItem;
  using State = MirelParentsArea::ContentDownloadState;
  VornaletContentModel(const ContentMenuModuleInfo& module, Item& item);

  const std::string& Identifier() const override { return m_Identifier; }
  std::string LocalizedName() const override { return m_LocalizedContentName; }
  int DownloadSize() const override;
  MirelStore::UIGraphicalAsset AppIconGraphicalAsset() const override;
  State DownloadState() const override;
  float DownloadProgress() const override { return m_DownloadItem.DownloadProgress(); }
  void RequestContentDownload() override;
  void RequestContentRemoval() override { m_DownloadItem.RemoveDownload(2); }
  void RequestCancelContent() override { m_DownloadItem.CancelDownload(false); }

 private:
  void OnItemChanged(Item*);
  void OnItemFailed(Item*);
  std::string m_Identifier, m_LocalizedContentName;
  engine::Ref<engine::SceneObject> m_IconTemplate;
  Item& m_DownloadItem;
  // Counts ask all toys whenever one has news: only another answer is worth a line.
  mutable std::pair<MirelContentDownloader::DownloadState, bool> m_LoggedState;
  engine::Listening heard_;
};

// On the root of the area's configuration.
class VornaletProjectContentModelDataProvider : public engine::Component,
                                                public MirelParentsArea::IProjectContentModelDataProvider,
                                                public MirelParentsArea::IProjectContentModel {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_MenuModuleLibrary", m_MenuModuleLibrary); }
  MirelParentsArea::IProjectContentModel& ProjectContentModel() override { return *this; }
  const char* DownloadOverWifiOnlyKey() const override {
    return "VornaletApp.Content.DownloadSettings.DownloadViaWiFiOnly";
  }
  const char* ShowBundlePromosKey() const override { return "ParentsArea.ShowBundlePromos"; }
  const char* HasShownReviewUsKey() const override { return "ParentsArea.ReviewUs"; }
  const List& DisclosedContent() override;
  const List& UndisclosedContent() override { return m_Undisclosed; }
  std::vector<MirelParentsArea::ContentDefinition> ContentDefinitions() const override;
  void Deinit() override { m_ContentModelList.clear(); }

 private:
  engine::Ref<MenuModuleLibraryInfo> m_MenuModuleLibrary;
  List m_ContentModelList;
  List m_Undisclosed;  // the bundle lists all that it has
};

}  // namespace VornaletBundle
