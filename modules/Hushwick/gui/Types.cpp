/*
 * Lists this folder's concrete containers for the engine's Types; the abstract ButtonContainer
 * stays out.
 */
#include "engine/core/Type.h"
#include "modules/Hushwick/gui/ButtonContainer.h"
#include "modules/Hushwick/gui/GaspoButtonContainer.h"

using engine::Types;

namespace Hushwick {

TYPES {
  Types::Add<GaspoButtonContainer, StartButtonContainer, ResetButtonContainer, RestartHolderContainer>();
}

}  // namespace Hushwick
