/*
 * Registers the download error view with the engine's type registry.
 */
#include "app/store/ErrorDownloadingView.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES { Types::Add<ErrorDownloadingView>(); }

}  // namespace VornaletBundle
