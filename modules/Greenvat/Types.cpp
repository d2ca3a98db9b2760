#include "engine/core/Type.h"
#include "toolkit/visit/ToyInfo.h"

using engine::Types;

namespace Greenvat {

class ContentInfo : public Toolkit::ToyInfo {};

TYPES { Types::Add<ContentInfo>(); }

}  // namespace Greenvat
