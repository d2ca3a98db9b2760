#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"

using engine::Types;

namespace Rollmira {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

TYPES { Types::Add<ContentInfo>("Rollmira.ContentInfo"); }

}  // namespace Rollmira
