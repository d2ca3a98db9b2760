/*
 * Registers the settings types for Firebase, Mixpanel and invite links with the engine's type
 * list.
 */
#include "engine/core/Type.h"
#include "framework/counting/FirebaseWrapper.h"
#include "framework/counting/MixpanelUtil.h"
#include "framework/counting/ShareInviteUrl.h"

using engine::Types;

TYPES {
  Types::Add<MirelFirebaseBinding::FirebaseOptions, MirelMixpanelBinding::MixpanelAnalyticsOptions,
             MirelShareInvite::ShareInviteOptions>();
}
