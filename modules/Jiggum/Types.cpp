#include "engine/core/Type.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Jiggum/Game.h"

using engine::Types;

namespace Jiggum {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

TYPES {
  Types::Add<ContentInfo>("Jiggum.ContentInfo");
  Types::Add<Game>("Jiggum.Game");
}

}  // namespace Jiggum
