/*
 * Turns a reference into a loaded asset and reports through a shared request that callers poll or
 * wait on. Start picks the source from what the reference says, then hands over to a routine that
 * fills in the request. A bundle is preferred to the resource store, which is asked only when the
 * bundle name is empty. Failures met while choosing the source end up as the request's error text,
 * not as exceptions.
 */
#include "framework/delivery/assets/ResourceReferenceLoader.h"

#include "engine/content/Bundle.h"
#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/delivery/bundles/AssetBundleReference.h"

using namespace engine;

namespace MirelCore {

ResourceReferenceLoader::Request ResourceReferenceLoader::Start(const IResourceReference* reference,
                                                                const Type& type, bool async) {
  auto request = std::make_shared<ResourceReferenceLoaderRequest>();
  // The lookups throw when the resource map is missing; the catch below turns that into the
  // request's error.
  try {
    // What the routine needs is copied out of the reference before it starts, so the reference
    // needn't outlive this call. LoadGuid relies on that when it passes a temporary one.
    std::string guid = reference ? reference->Guid() : "", bundle, path;
    if (!reference) {
      request->m_Error = "Invalid resource reference: ";
    } else if (guid.empty()) {
      request->m_Error = "Invalid resource reference: guid = ";
    } else if (bundle = reference->AssetBundleName(); !bundle.empty()) {
      path = reference->AssetPath();
      if (Ref<ResourceReferenceLoader> loader = Instance())
        loader->StartRoutine(loader->LoadFromBundle(request, bundle, path, &type, async));
    } else if (path = reference->ResourcePath(); !path.empty()) {
      if (Ref<ResourceReferenceLoader> loader = Instance())
        loader->StartRoutine(loader->LoadFromResources(request, path, &type, async));
    } else {
      request->m_Error = "The referenced asset is not in an asset bundle or resources folder.";
    }
  } catch (const std::exception& e) {
    request->m_Error = "Could not create adaptor: " + ClassName(typeid(e)) + ": " + e.what();
  }
  return request;
}

// Only LoadGuid goes through here: it drops the request, and the error text would be lost with it.
ResourceReferenceLoader::Request ResourceReferenceLoader::Finished(Request request) {
  if (!request->Error().empty()) Log::Error(request->Error());
  return request;
}

// Strings and request come by value because the routine can outlive its caller; type is a bare
// pointer and must stay valid until the end.
Routine ResourceReferenceLoader::LoadFromResources(Request request, std::string path, const Type* type,
                                                   bool async) {
  request->m_KeepWaiting = true;
  if (async) {
    auto load = Resources::LoadAsyncAs(path, *type);
    co_await load;
    request->m_Asset = load->asset;
  } else {
    request->m_Asset = Resources::LoadAs(path, *type);
  }
  if (!request->m_Asset)
    request->m_Error = Format("Could not load asset from resources: resource path = {0}, resource type = {1}",
                              path, ClassName(*type->info));
  request->m_KeepWaiting = false;
}

Routine ResourceReferenceLoader::LoadFromBundle(Request request, std::string bundle, std::string path,
                                                const Type* type, bool async) {
  request->m_KeepWaiting = true;
  // Lives until the routine ends, so the bundle request outlasts the loading of the asset below.
  std::unique_ptr<AssetBundleLoaderRequest> held;
  std::shared_ptr<Bundle> opened;
  if (async) {
    held = std::make_unique<AssetBundleLoaderRequest>(bundle);
    co_await While([&held] { return held->KeepWaiting(); });
    request->m_Error = held->Error();
    opened = held->AssetBundle();
    if (!request->m_Error.empty())
      Log::Error(Format("Failed to load AssetBundle {0}: {1}", bundle, request->m_Error));
  } else if (auto reference = AssetBundleReference::FindReference(bundle)) {
    opened = reference->AssetBundle();
  }
  // An error from opening the bundle is kept, as it says more than this one.
  if (request->m_Error.empty() && !opened)
    request->m_Error = "Could not load asset from asset bundle: asset bundle not loaded: " + bundle;
  if (opened) {
    if (async) {
      auto load = opened->LoadAsyncAs(path, *type);
      co_await load;
      request->m_Asset = load->asset;
    } else {
      request->m_Asset = opened->LoadAs(path, *type);
    }
    if (!request->m_Asset) {
      request->m_Error = Format(
          "Could not load asset from asset bundle: asset bundle name = {0}, asset path = {1}, asset type = "
          "{2}",
          bundle, path, ClassName(*type->info));
      Log::Error(request->m_Error);
    }
  }
  // Comes last, since whoever waits reads the asset and the error as soon as this is false.
  request->m_KeepWaiting = false;
}

}  // namespace MirelCore
