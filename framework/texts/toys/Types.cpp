#include "engine/core/Type.h"
#include "framework/texts/toys/LocalizeUIText.h"

using engine::Types;

namespace Vorna {

TYPES { Types::Add<LocalizeUIText>(); }

}  // namespace Vorna
