/*
 * Registers the Mixpanel options class under its dotted name.
 */
#include "engine/core/Type.h"
#include "framework/mirelmixpanelbinding/MixpanelUtil.h"

using engine::Types;

TYPES {
  Types::Add<MirelMixpanelBinding::MixpanelAnalyticsOptions>("MirelMixpanelBinding.MixpanelAnalyticsOptions");
}
