#include "engine/core/Type.h"
#include "framework/texts/LocalizationUtil.h"
#include "framework/texts/LocalizedResourceReference.h"
#include "framework/texts/LocalizedStringReference.h"

using engine::Types;

TYPES {
  Types::Add<MirelLocalization::LocalizationSettings>("MirelLocalization.LocalizationSettings");
  Types::Add<MirelLocalization::LocalizedAudioClipReference>("MirelLocalization.LocalizedAudioClipReference");
  Types::Add<MirelLocalization::LocalizedMeshReference>("MirelLocalization.LocalizedMeshReference");
  Types::Add<MirelLocalization::LocalizedPrefabReference>("MirelLocalization.LocalizedPrefabReference");
  Types::Add<MirelLocalization::LocalizedSpriteReference>("MirelLocalization.LocalizedSpriteReference");
  Types::Add<MirelLocalization::LocalizedResourceReference>("MirelLocalization.LocalizedResourceReference");
  Types::Add<MirelLocalization::LocalizedStringReference>("MirelLocalization.LocalizedStringReference");
  Types::Add<MirelLocalization::LocalizedStringDefinition>("MirelLocalization.LocalizedStringDefinition");
}
