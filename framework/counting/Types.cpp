#include "engine/core/Type.h"
#include "framework/counting/MixpanelUtil.h"

using engine::Types;

TYPES {
  Types::Add<MirelMixpanelBinding::MixpanelAnalyticsOptions>("MirelMixpanelBinding.MixpanelAnalyticsOptions");
}
