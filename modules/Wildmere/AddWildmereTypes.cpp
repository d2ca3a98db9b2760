#include "modules/Wildmere/AddWildmereTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Wildmere/Landscape.h"

using engine::Types;

namespace Wildmere {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

void AddTypes() {
  Types::Add<ContentInfo>("Wildmere.ContentInfo");
  Types::Add<Landscape>("Wildmere.Landscape");
}

}  // namespace Wildmere
