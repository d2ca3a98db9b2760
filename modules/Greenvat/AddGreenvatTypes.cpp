#include "modules/Greenvat/AddGreenvatTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Greenvat/CrossBreedController.h"

using engine::Types;

namespace Greenvat {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

void AddTypes() {
  Types::Add<ContentInfo>("Greenvat.ContentInfo");
  Types::Add<PlantHub>("Greenvat.PlantHub");
  Types::Add<CrossBreedController>("Greenvat.CrossBreedController");
}

}  // namespace Greenvat
