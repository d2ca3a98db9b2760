#include "engine/core/Type.h"
#include "framework/parents/dev/StoreDevPages.h"
#include "framework/parents/dev/StoreLocalizationViewController.h"

using engine::Types;

namespace MirelStore {

TYPES {
  Types::Add<LocalizeToKeysDevUI, OmbrelPortfolioDevUI, StoreBugReportDevUI, StoreLocalizationSceneController,
             StoreLocalizationViewController, StoreMockingDevUI, StoreWebServicePrefsDevUI>();
}

}  // namespace MirelStore
