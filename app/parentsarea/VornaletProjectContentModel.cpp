/*
 * Presents play modules to the parents' area as content models. The provider makes one model for
 * each visible content module that has a download item, and keeps the list. Each model listens to
 * its item, translates the item's state into the parents' area's own states and passes changes and
 * errors on through its actions. Requests go the other way, from the model to the item.
 */
#include "app/parentsarea/VornaletProjectContentModel.h"

#include "engine/core/EnumNames.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Renderer.h"
#include "framework/delivery/downloads/Downloader.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelContentDownloader::Downloader;
using MirelContentDownloader::DownloadState;
using MirelLocalization::LocalizationUtil;
using MirelStore::UIGraphicalAsset;

namespace VornaletBundle {

// --- One play module

static std::string NameOf(const ContentMenuModuleInfo& module) {
  const auto& name = module.LocalizedContentName();
  // A module without a localized name is listed under its identifier.
  return name ? LocalizationUtil::GetString(name->Key(), name->DefaultValue()) : module.Identifier();
}

VornaletContentModel::VornaletContentModel(const ContentMenuModuleInfo& module, Item& item)
    : m_Identifier(module.Identifier()),
      m_LocalizedContentName(NameOf(module)),
      m_IconTemplate(module.ViewAssets().m_IconPrefab),
      m_DownloadItem(item) {
  // The listeners hold this, so a model must stay at its address; the provider keeps models in
  // shared pointers. They are added before the refresh is requested, so its answer is heard.
  heard_.To(item.OnRefreshStateChange, this, &VornaletContentModel::OnItemChanged);
  heard_.To(item.OnDownloadStateChange, this, &VornaletContentModel::OnItemChanged);
  heard_.To(item.OnError, this, &VornaletContentModel::OnItemFailed);
  item.RequestRefresh();
}

int VornaletContentModel::DownloadSize() const { return m_DownloadItem.Downloadable().GetDownloadSize(); }

UIGraphicalAsset VornaletContentModel::AppIconGraphicalAsset() const {
  if (!m_IconTemplate) return {};
  // Meshes are tried before sprites, and the first one whose own object is switched on wins.
  // ActiveSelf ignores the parents, so an inactive template root does not rule its children out.
  for (const Ref<MeshRenderer>& mesh : m_IconTemplate->GetAllBelow<MeshRenderer>(Inactive::kInclude))
    if (mesh->Owner().ActiveSelf()) return UIGraphicalAsset(mesh->SharedMesh());
  for (const Ref<SpriteRenderer>& picture : m_IconTemplate->GetAllBelow<SpriteRenderer>(Inactive::kInclude))
    if (picture->Owner().ActiveSelf()) return UIGraphicalAsset(picture->GetSprite());
  return {};
}

VornaletContentModel::State VornaletContentModel::DownloadState() const {
  std::pair now(m_DownloadItem.State(), m_DownloadItem.IsRemovable());
  // The getter may be called often, so it logs just when the state or the removable flag differs
  // from the last pair logged.
  if (std::exchange(m_LoggedState, now) != now)
    Log::Info(Format("[Parents Area] State of {0}: {1}, removable: {2}", m_Identifier,
                     engine::NameOf(now.first), now.second));
  switch (m_DownloadItem.State()) {
    case DownloadState::Refreshing:
      return State::Refreshing;
    case DownloadState::Queued:
      return State::InDownloadQueue;
    case DownloadState::Downloading:
      return State::Downloading;
    case DownloadState::Removal:
      return State::RemovingDownload;
    case DownloadState::Complete:
      return m_DownloadItem.IsRemovable() ? State::RemoveDownload : State::RemoveDownloadDisabled;
    case DownloadState::Unknown:
      break;
  }
  // An Unknown item ends up here: removable, it is offered for download; otherwise it counts as
  // fixed content.
  return m_DownloadItem.IsRemovable() ? State::DownloadRequired : State::RemoveDownloadDisabled;
}

void VornaletContentModel::RequestContentDownload() {
  m_DownloadItem.ClearError();  // the same refusal is told again
  m_DownloadItem.RequestDownload("Parents Area");
}

void VornaletContentModel::OnItemChanged(Item*) {
  Log::Info(Format("[Parents Area] Updating state for: {0} - {1}", m_Identifier,
                   engine::NameOf(m_DownloadItem.State())));
  // Listeners get the translated state, so a Complete item that can be removed arrives as
  // RemoveDownload.
  UpdateDownloadContentStateAction(DownloadState());
}
void VornaletContentModel::OnItemFailed(Item*) {
  Log::Info(Format("[Parents Area] Error state for: {0} - {1}", m_Identifier,
                   engine::NameOf(m_DownloadItem.State())));
  ErrorDownloadContentStateAction();
}

// --- All of them

const VornaletProjectContentModelDataProvider::List&
VornaletProjectContentModelDataProvider::DisclosedContent() {
  // Once filled, the list is returned as it is, so models and their listeners are not doubled. An
  // empty result is not kept: the next call searches again.
  if (!m_ContentModelList.empty()) return m_ContentModelList;
  for (const Ref<MenuModuleInfo>& visible : m_MenuModuleLibrary->VisibleModules()) {
    auto* module = dynamic_cast<ContentMenuModuleInfo*>(visible.Get());
    auto* item = module ? Downloader::Instance()->GetDownloadItem(module->Identifier()) : nullptr;
    if (item) m_ContentModelList.push_back(std::make_shared<VornaletContentModel>(*module, *item));
  }
  return m_ContentModelList;
}

std::vector<MirelParentsArea::ContentDefinition> VornaletProjectContentModelDataProvider::ContentDefinitions()
    const {
  std::vector<MirelParentsArea::ContentDefinition> all;
  // Unlike DisclosedContent, this goes through hidden modules too and needs no download item. The
  // identifier fills both fields of the definition.
  for (const Ref<MenuModuleInfo>& module : m_MenuModuleLibrary->AllModules())
    if (module.As<ContentMenuModuleInfo>()) all.push_back({module->Identifier(), module->Identifier()});
  return all;
}

}  // namespace VornaletBundle
