/*
 * Adds the erase button, its question view and the content model provider to the engine's type
 * registry.
 */
#include "app/parentsarea/EraseSavedProgress.h"
#include "app/parentsarea/VornaletProjectContentModel.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES {
  Types::Add<EraseSavedProgressButtonDataProvider, EraseSavedProgressView,
             VornaletProjectContentModelDataProvider>();
}

}  // namespace VornaletBundle
