/*
 * Registers the asset classes for texts with the engine's types. The shared bases
 * LocalizedResourceReferenceBase and LocalizedReferenceTo aren't listed, only the classes derived
 * from them.
 */
#include "engine/core/Type.h"
#include "framework/texts/LocalizationUtil.h"
#include "framework/texts/LocalizedResourceReference.h"
#include "framework/texts/LocalizedStringReference.h"

using engine::Types;

namespace MirelLocalization {

TYPES {
  Types::Add<LocalizationSettings, LocalizedAudioClipReference, LocalizedMeshReference,
             LocalizedPrefabReference, LocalizedSpriteReference, LocalizedResourceReference,
             LocalizedStringReference, LocalizedStringDefinition>();
}

}  // namespace MirelLocalization
