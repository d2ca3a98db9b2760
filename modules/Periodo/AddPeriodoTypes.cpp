/*
 * Registers the components of the table and the lab under names that carry the module's prefix,
 * and defines the content type that resets the lab when the content is left.
 */
#include "modules/Periodo/AddPeriodoTypes.h"

#include "engine/audio/AudioClip.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/text/TextMesh.h"
#include "framework/vornaletapp/content/ContentInfo.h"
#include "modules/Periodo/lab/Props.h"
#include "modules/Periodo/lab/TitleController.h"
#include "modules/Periodo/table/GridComponentsHandler.h"
#include "toolkit/physics2d/B2DWorld.h"

using engine::Types;

namespace Periodo {

class ContentInfo : public VornaletApp::AssetBundlesContentInfo {
 protected:
  void OnDidDeactivateContent() override {
    AssetBundlesContentInfo::OnDidDeactivateContent();
    // Both are static and outlive the scene. Left as they are, they would carry the last station
    // and the way back from the table into the next visit.
    LabController::NextStation.clear();
    LabController::ComesFromTable = false;
  }
};

void AddTypes() {
  Types::Add<ContentInfo>("Periodo.ContentInfo");
  Types::Add<Clock>("Periodo.Clock");
  Types::Add<ElementList>("Periodo.ElementList");
  Types::Add<FPSMeter>("Periodo.FPSMeter");
  Types::Add<GridComponentsHandler>("Periodo.GridComponentsHandler");
  Types::Add<LabController>("Periodo.LabController");
  Types::Add<MemoryMeter>("Periodo.MemoryMeter");
  Types::Add<TitleController>("Periodo.TitleController");
}

}  // namespace Periodo
