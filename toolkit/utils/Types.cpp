#include "engine/core/Type.h"
#include "toolkit/utils/ProxyTexture.h"

using engine::Types;

namespace Toolkit {

TYPES { Types::Add<ProxyTexture, UseProxyTexture>(); }

}  // namespace Toolkit
