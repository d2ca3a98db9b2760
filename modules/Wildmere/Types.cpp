#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"

using engine::Types;

namespace Wildmere {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

TYPES { Types::Add<ContentInfo>("Wildmere.ContentInfo"); }

}  // namespace Wildmere
