#include "engine/core/Type.h"
#include "toolkit/visit/ToyInfo.h"

using engine::Types;

namespace Rollmira {

class ContentInfo : public Toolkit::ToyInfo {};

TYPES { Types::Add<ContentInfo>(); }

}  // namespace Rollmira
