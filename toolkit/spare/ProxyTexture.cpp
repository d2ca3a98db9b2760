/*
 * Picks one of three picture names by the device filters, loads that picture on first use and
 * keeps it until Unload. UseProxyTexture asks for it at its start and puts it on its renderer's
 * material.
 */
#include "toolkit/spare/ProxyTexture.h"

#include "engine/render/Renderer.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"

using namespace engine;

namespace Toolkit {

void ProxyTexture::Fields(FieldVisitor& f) {
  f("HighResTexture", HighResTexture), f("MediumResTexture", MediumResTexture),
      f("DefaultResTexture", DefaultResTexture);
  f("HighResFilter", HighResFilter), f("MediumResFilter", MediumResFilter);
}

const std::string& ProxyTexture::Suitable() const {
  // The larger size wins when both filters pass. A filter that isn't set counts as not passed.
  if (HighResFilter && HighResFilter->Passed()) return HighResTexture;
  if (MediumResFilter && MediumResFilter->Passed()) return MediumResTexture;
  return DefaultResTexture;
}

Ref<Texture> ProxyTexture::GetTexture() {
  // The filters aren't asked again while a texture is held; after Unload the choice is made anew.
  if (texture_) return texture_;
  auto reference = VornaletApp::ScopedAssetMap::GetResourceReference(Suitable() + ".png");
  return texture_ = MirelCore::ResourceReferenceLoader::Load<engine::Texture>(reference.Get())
                        ->Asset<engine::Texture>();
}

void UseProxyTexture::OnStart() { Get<Renderer>()->OwnMaterial().SetMainTexture(Texture->GetTexture()); }

}  // namespace Toolkit
