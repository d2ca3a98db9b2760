#include "modules/Creakhall/AddCreakhallTypes.h"

#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using engine::Types;

namespace Creakhall {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {};

void AddTypes() {
  Types::Add<ContentInfo>("Creakhall.ContentInfo");
  Types::Add<Laboratory>("Creakhall.Laboratory");
}

}  // namespace Creakhall
