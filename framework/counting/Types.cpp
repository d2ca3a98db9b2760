#include "engine/core/Type.h"
#include "framework/counting/MixpanelUtil.h"

using engine::Types;

namespace MirelMixpanelBinding {

TYPES { Types::Add<MixpanelAnalyticsOptions>(); }

}  // namespace MirelMixpanelBinding
