/*
 * Keeps one counted handle in a shared map for each pair of use and bundle name, so that callers
 * asking for the same bundle share one load. FindOrCreateReference starts a Load routine, which
 * follows the adaptor frame by frame and leaves a bundle or an error. The count decides the
 * lifetime: when Release brings it to zero, Dispose unloads the bundle and takes the handle out of
 * the map. A caller must Retain what it gets before the next frame, since the lookup's own hold
 * ends there.
 */
#include "framework/delivery/bundles/AssetBundleReference.h"

#include <stdexcept>

#include "engine/content/Bundle.h"
#include "engine/core/Log.h"
#include "framework/delivery/bundles/AssetBundleMap.h"

using namespace engine;

namespace MirelCore {

AssetBundleReference::Pointer AssetBundleReference::FindReference(const std::string& name, BundleUse use) {
  if (name.empty()) throw std::invalid_argument("assetBundleName");
  auto found = references_.find({use, name});
  if (found == references_.end()) return nullptr;
  Pointer reference = found->second;
  reference->Retain();
  reference->Autorelease();
  return reference;
}

// Use is part of the key, so loading and downloading one name are two references with separate
// counts.
AssetBundleReference::Pointer AssetBundleReference::FindOrCreateReference(const std::string& name,
                                                                          BundleUse use) {
  if (name.empty()) throw std::invalid_argument("assetBundleName");
  Key key(use, name);
  // One that has failed lives on for a frame or two, but whoever asks again wants another try.
  if (auto old = references_.find(key); old != references_.end() && !old->second->m_Error.empty())
    references_.erase(old);
  if (!references_.contains(key)) {
    Pointer made(new AssetBundleReference(key));
    references_[key] = made;
    made->Start();
  }
  return FindReference(name, use);
}

// Counts for a new reference: 1 here, 2 once Load holds it, 3 after FindReference, 4 after the
// caller's Retain. The two autoreleases and the end of Load take three away, leaving the caller's
// 1.
void AssetBundleReference::Start() {
  Ref<AssetBundleLoader> loader = AssetBundleLoader::Instance();
  if (!loader) return;  // the app is quitting
  m_KeepWaiting = true;
  m_ReferenceCount = 1;
  Autorelease();
  loader->StartRoutine(Load(shared_from_this()));
}

// Retains the reference until it has ended.
Routine AssetBundleReference::Load(Pointer self) {
  self->Retain();
  const std::string& name = self->m_AssetBundleName;
  std::unique_ptr<IAssetBundleAdaptor> adaptor;
  try {
    adaptor = CreateAdaptor
                  ? CreateAdaptor(name)
                  : AssetBundleMap::Instance().CreateAdaptor(name, self->m_Key.first == BundleUse::Download);
  } catch (const std::exception& e) {
    Log::Error(e.what());
  }
  if (!adaptor) {
    self->m_Error = "Could not create adaptor for asset bundle: " + name;
    self->m_Progress = -1;
  } else {
    self->m_Adaptor = std::move(adaptor);
    while (self->m_Adaptor->KeepWaiting()) {
      self->m_Progress = self->m_Adaptor->Progress();
      co_await NextFrame();
    }
    self->m_Error = self->m_Adaptor->Error();
    self->m_AssetBundle = self->m_Error.empty() ? self->m_Adaptor->AssetBundle() : nullptr;
    self->m_Progress = self->m_Error.empty() ? 1 : -1;
    // A failed adaptor is dropped now, after its type is noted; one that succeeded is kept until
    // Dispose.
    if (!self->m_Error.empty()) {
      self->m_ErrorAdaptorType = self->m_Adaptor->AdaptorType();
      self->m_Adaptor.reset();
    }
  }
  // Cleared only after the results are set, since waiters read them as soon as it is false.
  self->m_KeepWaiting = false;
  self->Release();
}

void AssetBundleReference::Release() {
  if (m_ReferenceCount > 0) --m_ReferenceCount;
  if (m_ReferenceCount != 0) return;
  // -1 marks the end: a further Release finds neither a positive count nor zero and does nothing.
  m_ReferenceCount = -1;
  Dispose();
}

void AssetBundleReference::Autorelease() {
  if (Ref<AssetBundleLoader> loader = AssetBundleLoader::Instance())
    loader->StartRoutine(ReleaseNextFrame(shared_from_this()));
}

Routine AssetBundleReference::ReleaseNextFrame(Pointer self) {
  co_await NextFrame();
  self->Release();
}

void AssetBundleReference::Dispose() {
  const Ref<AssetBundleLoader> loader = AssetBundleLoader::Instance();  // none while the app ends
  Log::Write(loader ? LogKind::kWarning : LogKind::kLog,
             (m_Key.first == BundleUse::Load ? "AssetBundleReference.Dispose(): "
                                             : "DownloadAssetBundleReference.Dispose(): ") +
                 m_AssetBundleName,
             loader.Get());
  Pointer keep = shared_from_this();
  // After a failure a newer reference may stand under this key, and that one must stay in the map.
  if (auto mine = references_.find(m_Key); mine != references_.end() && mine->second == keep)
    references_.erase(mine);
  m_AssetBundleName.clear();
  if (m_AssetBundle) m_AssetBundle->Unload(false);
  m_AssetBundle.reset();
  m_Adaptor.reset();
  m_Error.clear();
  m_KeepWaiting = false;
}

AssetBundleLoaderRequest::AssetBundleLoaderRequest(const std::string& name)
    : m_Reference(AssetBundleReference::FindOrCreateReference(name)) {
  m_Reference->Retain();
}
AssetBundleLoaderRequest::~AssetBundleLoaderRequest() { m_Reference->Release(); }

}  // namespace MirelCore
