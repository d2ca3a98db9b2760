// How the blob feels and looks, at rest and on the way to another element.
#include "engine/animation/Easing.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"

using namespace engine;

namespace Periodo {

BlobFaceController& BlobController::Face() const { return *face_; }

// Values below 0.9 pass unchanged and a gas does not bounce. A mesh stops at 0.9, while a soft
// blob may go above it at first and loses the excess as its hits add up: 1.1 becomes 1.0 after
// half of MaxBounce hits and 0.9 from MaxBounce on.
float BlobController::ClampRestitution(float restitution) const {
  static constexpr float kMost = 0.9f;
  if (IsGas()) return 0;
  if (restitution < kMost) return restitution;
  if (MainDescription->ShapeType == BlobShapeType::MESH) return kMost;
  return kMost + (restitution - kMost) * std::max(0.0f, 1 - static_cast<float>(bounceHits_) / MaxBounce);
}

void BlobController::RebuildB2DMaterial() {
  const BlobDescription& bd = *MainDescription;
  AB2DBlob& body = *currentB2Blob_;
  // Motion softens the body: at 50 of 100 it keeps 0.55 of its strength and damping. The floor of
  // 0.1 below keeps both from reaching zero.
  const float firm = 1 - 0.9f * statusData_->Motion / 100;
  body.Friction = bd.Friction;
  body.Restitution = ClampRestitution(bd.Restitution);
  body.MaxDensity = bd.MaxDensity;
  body.BlobStrength = std::max(bd.BlobStrength * firm, 0.1f);
  body.BlobDamping = std::max(bd.BlobDamping * firm, 0.1f);
  SmokeColor = bd.SmokeColor;
  BlobColor = bd.BlobColor;
}

void BlobController::RebuildB2DMaterial(const BlobDescription& next, float share) {
  const BlobDescription& bd = *MainDescription;
  AB2DBlob& body = *currentB2Blob_;
  const float firm = 1 - 0.7f * statusData_->Motion / 100;
  body.Friction = Lerp(bd.Friction, next.Friction, share);
  // The mix is made first and clamped afterwards. The clamp still goes by the shape of the present
  // element, not by that of the next.
  body.Restitution = ClampRestitution(Lerp(bd.Restitution, next.Restitution, share));
  body.MaxDensity = Lerp(bd.MaxDensity, next.MaxDensity, share);
  body.BlobStrength = std::max(Lerp(bd.BlobStrength, next.BlobStrength, share) * firm, 0.1f);
  body.BlobDamping = std::max(Lerp(bd.BlobDamping, next.BlobDamping, share) * firm, 0.1f);
  SmokeColor = Lerp(bd.SmokeColor, next.SmokeColor, share);
  BlobColor = Lerp(bd.BlobColor, next.BlobColor, share);
}

// Puts the present element's texture, colour and facets on the material and makes it the
// renderer's, unless it is already. The material is returned so that the caller can add what
// belongs to its blend.
Material& BlobController::Wear(const Ref<Material>& material) {
  material->SetTexture("_MainTexture", MainDescription->Texture);
  material->SetColor("_MainColor", MainDescription->BlobColor);
  material->SetFloat("_Facets", MainDescription->ShapeType == BlobShapeType::MESH ? 1 : 0);
  if (!(rend_->SharedMaterial() == material)) rend_->SetSharedMaterial(material);
  return *material;
}

void BlobController::RebuildShader() {
  // A gas is coloured by its own controller, so neither the blob material nor the outgrowths are
  // touched.
  if (IsGas()) return blobGasController_->ResetBlendColor();
  Wear(BlobTexMat).SetFloat("_Progress", 0);
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->ResetBlend();
}

void BlobController::RebuildShader(const BlobDescription& next, float share) {
  // The share is clamped and eased, so the colours change slowly at first. The physics values
  // above follow the plain share.
  const float blend = EaseIn(Easing::kCubic, Clamp01(share));
  const Color color = next.ShapeType == BlobShapeType::GAS ? next.GasColor : next.BlobColor;
  if (IsGas()) return blobGasController_->BlendColor(color, blend);
  // Two elements of the same shape blend from texture to texture. With different shapes the
  // present texture goes over into a plain colour, and no second texture is set.
  const bool isSameKind = next.ShapeType == MainDescription->ShapeType;
  Material& material = Wear(isSameKind ? BlobTex2TexMat : BlobTex2ColorMat);
  if (isSameKind) material.SetTexture("_SecondTex", next.Texture);
  material.SetColor("_SecondColor", color);
  material.SetFloat("_Progress", blend);
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->UpdateBlend(color, blend);
}

void BlobController::UpdateStatusDataTempEffect() {
  const float cold = statusData_->Coldness / 100;
  if (IsGas() && cold != 0) blobGasController_->SetSnowness(cold);
  // The alpha carries the strength of the white tint: full coldness gives 0.35, and a coldness of
  // zero clears it.
  if (!IsGas()) UpdateTintColor({1, 1, 1, cold * 0.35f});
  if (IsGas() && statusData_->EffectVoltage != 0)
    blobGasController_->SetStormyness(statusData_->EffectVoltage);
}

void BlobController::UpdateTintColor(const Color& color) {
  rend_->SharedMaterial()->SetColor("_Tint", color);
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) outgrowth->UpdateTint(color);
}

void BlobController::UpdateScale() {
  // At an evoScale_ of 1 and an animation scale of 1 the blob shrinks to 0.8, but the face just to
  // 0.84, since it takes on four fifths of the change. The outgrowths move in with the blob and
  // their own size goes to zero.
  const float scale = animationScale_ * (1 - 0.2f * evoScale_);
  face_->Scale = 1 - 0.8f * (1 - scale);
  if (IsGas()) return blobGasController_->SetScale(scale);
  rend_->SharedMaterial()->SetVector("_Scale", {scale, scale, scale, 1});
  for (const Ref<BlobOutgrowth>& outgrowth : outgrowths_) {
    outgrowth->Scale = scale;
    outgrowth->LocalScale = 1 - evoScale_;
  }
}

}  // namespace Periodo
