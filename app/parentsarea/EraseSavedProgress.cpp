#include "app/parentsarea/EraseSavedProgress.h"

#include "engine/device/Preferences.h"
#include "framework/mirellocalization/LocalizationUtil.h"
#include "framework/mirelstore/StoreFacade.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;
using MirelStore::StoreFacade;

namespace VornaletBundle {

std::string EraseSavedProgressView::GetBodyText() const {
  return LocalizationUtil::GetStringFormat("ParentsArea.Erase.Question",
                                           "Erase everything that was saved in {0}?", {ToyName});
}
std::string EraseSavedProgressView::GetPrimaryButtonText() const {
  return LocalizationUtil::GetString("ParentsArea.Erase.Button", "Erase");
}

void EraseSavedProgressButtonDataProvider::OnClick() {
  Ref<EraseSavedProgressButtonDataProvider> self(this);
  auto loader = std::make_shared<MirelStore::ViewLoader>("EraseSavedProgressView");
  loader->OnViewDidLoadAction = [self](MirelStore::View& loaded) {
    auto& view = dynamic_cast<EraseSavedProgressView&>(loaded);
    view.ToyName = self->m_DisplayName;
    view.CloseAction = view.BackAction = [] { StoreFacade::Instance()->Runner().CloseIfNotBusy(); };
    view.PrimaryAction = [self] {
      StoreFacade::Instance()->Runner().CloseIfNotBusy([self] { self->OnPrimaryAction(); });
    };
  };
  StoreFacade::Instance()->Runner().OpenView(loader, true, true);
}

void EraseSavedProgressButtonDataProvider::OnPrimaryAction() { Preferences::SetInt(m_PlayerPrefsKey, 1); }

}  // namespace VornaletBundle
