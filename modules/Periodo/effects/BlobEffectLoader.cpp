/*
 * Turns the blob's stored state into something visible when a scene starts. A single chain of
 * tests picks the first state that applies, in the order frozen, cold, motion, heat, voltage,
 * exploded, and gases mostly get other templates than the rest. A second component sizes the glow
 * by the blob's shape.
 */
#include "modules/Periodo/effects/BlobEffectLoader.h"

#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/effects/BlobSplat.h"
#include "modules/Periodo/game/Load.h"

using namespace engine;

namespace Periodo {

void BlobEffectLoader::OnStart() {
  Ref<BlobController> blob = BlobController::Instance();
  if (!blob) return;
  BlobStatusData& status = blob->StatusData();
  // The explosion is tested last, so values left in the other fields could win over it; this puts
  // them back to their defaults.
  if (status.Exploded) status = {.Exploded = true};  // whatever has happened to its pieces since
  const bool isGas = blob->IsGas();
  if (status.Frozzen) {
    StartRoutine(FrezzBlobNextFrame());
  } else if (status.Coldness >= BlobStatusData::ColdnessLimit) {
    // A cold blob that is no gas gets no effect here, and the later tests are still skipped.
    if (isGas) Make("Blob/BlobSnow.template");
  } else if (status.Motion >= 20) {
    if (isGas) {
      Make("Blob/BlobRain.template");
    } else {
      blob->SplatController = Make("Blob/BlobSplatController.template")->Get<BlobSplatController>();
      status.Motion = 100;
    }
  } else if (status.Hotness >= 20) {
    Make(isGas ? "Blob/BlobGasSmokeTrail.template" : "Blob/BlobSmokeIdle.template");
    if (!isGas) Make("Blob/BlobSmokeTrail.template");
  } else if (status.EffectVoltage >= BlobStatusData::VoltageLimit) {
    Make(isGas ? "Blob/BlobGasLightning.template" : "Blob/BlobElectricity.template");
    if (!isGas) blob->Get<BlobFaceController>()->DragIsTickeling = true;
  } else if (status.Exploded) {
    Make("Blob/MiniBlobController.template");
  }
}

Routine BlobEffectLoader::FrezzBlobNextFrame() {
  co_await NextStep();
  co_await NextStep();
  co_await EndOfFrame();
  // The blob may be gone after the waiting, so it is looked up again.
  if (BlobController::Instance()) BlobController::Instance()->Frezz();
}

void RadiationSizeController::OnCreate() {
  Ref<BlobController> blob = BlobController::Instance();
  // Inactive objects are searched too, since the glow is switched on just at the end, with its
  // size set.
  Ref<ParticleSystem> glow = GetBelow<ParticleSystem>(Inactive::kInclude);
  if (!blob || !glow) return;
  const BlobDescription& element = *blob->MainDescription;
  const bool isLarge = (element.ShapeType == BlobShapeType::BLOB && element.Height >= 1.9f) ||
                       (element.ShapeType == BlobShapeType::MESH && element.MeshScale >= 1);
  glow->main.startSize = isLarge ? 20 : 15;
  glow->Owner().SetActive(true);
}

}  // namespace Periodo
