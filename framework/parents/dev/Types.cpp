#include "engine/core/Type.h"
#include "framework/parents/dev/StoreDevPages.h"
#include "framework/parents/dev/StoreLocalizationViewController.h"

using engine::Types;

TYPES {
  using namespace MirelStore;
  Types::Add<LocalizeToKeysDevUI>("MirelStore.LocalizeToKeysDevUI");
  Types::Add<OmbrelPortfolioDevUI>("MirelStore.OmbrelPortfolioDevUI");
  Types::Add<StoreBugReportDevUI>("MirelStore.StoreBugReportDevUI");
  Types::Add<StoreLocalizationSceneController>("MirelStore.StoreLocalizationSceneController");
  Types::Add<StoreLocalizationViewController>("MirelStore.StoreLocalizationViewController");
  Types::Add<StoreMockingDevUI>("MirelStore.StoreMockingDevUI");
  Types::Add<StoreWebServicePrefsDevUI>("MirelStore.StoreWebServicePrefsDevUI");
}
