/*
 * Asks a parent to confirm, then stores a flag under the toy's own preference key. OnClick sets up
 * a view loader, the loaded view gets the toy's name and its actions, and the primary action leads
 * to OnPrimaryAction. Closing or going back leaves the preference untouched.
 */
#include "app/parentsarea/EraseSavedProgress.h"

#include "engine/device/Preferences.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;
using MirelLocalization::LocalizationUtil;
using MirelStore::StoreFacade;
using MirelStore::StoreServices;

namespace VornaletBundle {

void EraseSavedProgressView::InitializeDummyValues() {
  ActionView::InitializeDummyValues();
  ToyName = "Wildmere";
}
std::string EraseSavedProgressView::GetBodyText() const {
  return LocalizationUtil::GetStringFormat("ParentsArea.Erase.Question",
                                           "Erase everything that was saved in {0}?", {ToyName});
}
std::string EraseSavedProgressView::GetPrimaryButtonText() const {
  return LocalizationUtil::GetString("ParentsArea.Erase.Button", "Erase");
}

void EraseSavedProgressButtonDataProvider::OnClick() {
  // The callbacks run after OnClick has returned, so they hold a Ref instead of a bare this.
  Ref<EraseSavedProgressButtonDataProvider> self(this);
  StoreFacade& facade = *StoreServices::Get<StoreFacade>();
  if (facade.Runner().IsBusy()) return;  // another finger's question is coming
  auto loader = facade.Factory().CreateViewLoader<EraseSavedProgressView>();
  // The view's fields are filled here because the view does not exist until the loader has
  // finished.
  loader->OnViewDidLoadAction = [self, &facade](EraseSavedProgressView& view) {
    view.ToyName = self->m_DisplayName;
    view.CloseAction = view.BackAction = facade.CloseThen({});
    view.PrimaryAction = facade.CloseThen([self] { self->OnPrimaryAction(); });
  };
  facade.Runner().OpenView(loader, true, true);
}

void EraseSavedProgressButtonDataProvider::OnPrimaryAction() { Preferences::SetInt(m_PlayerPrefsKey, 1); }

}  // namespace VornaletBundle
