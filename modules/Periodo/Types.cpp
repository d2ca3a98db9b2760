#include "engine/core/Type.h"
#include "engine/device/Quality.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Periodo/visit/Visit.h"

using engine::Quality;
using engine::Types;

namespace Periodo {

// It is played upright, and as fine as the device can draw it.
class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 protected:
  void OnWillActivateContent() override {
    AssetBundlesContentInfo::OnWillActivateContent();
    VornaletApp::PortraitAppHelper::TransitionIntoPortraitApp();
    _PreviousSkinWeight = Quality::Current().bonesPerVertex;
    _PreviousQualityIndex = Quality::Level();
    Quality::SetLevel(5);
    Quality::Current().bonesPerVertex = 4;
  }
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    VornaletApp::PortraitAppHelper::TransitionOutOfPortraitApp();
    Quality::SetLevel(_PreviousQualityIndex);
    Quality::Current().bonesPerVertex = _PreviousSkinWeight;
    CleanStaticObjects();
  }

 private:
  static inline int _PreviousSkinWeight = 4, _PreviousQualityIndex = 0;
};

TYPES { Types::Add<ContentInfo>("Periodo.ContentInfo"); }

}  // namespace Periodo
