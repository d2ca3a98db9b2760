#pragma once
// Where assets come from: the resource store, which is always open, and bundles, which are opened in play.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/scene/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// An asset that comes later. A failed load gives none.
class AssetRequest : public Waitable {
 public:
  bool KeepWaiting() override { return !done; }
  template <class T>
  Ref<T> As() const { return asset.As<T>(); }

  bool done = false;
  float progress = 0;
  Ref<Object> asset;
};

// One opened content file: assets and scenes by path.
class ContentPack;

class Resources {
 public:
  // "Hushwick/ContentInfo", without ending. None when there is no such asset or when it isn't a T. For a template, T
  // may be SceneObject or the class of a component of its root.
  template <class T>
  static Ref<T> Load(std::string_view path) { return Ref<T>(dynamic_cast<T*>(LoadAs(path, TypeOf<T>()))); }
  template <class T>
  static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) { return LoadAsyncAs(path, TypeOf<T>()); }
  static void Unload(Object* asset);
  // Lets go of everything that only the store still holds.
  static std::shared_ptr<Waitable> ReleaseUnused();

  // The store is opened at start; false when the file is missing or damaged (said in the log).
  static bool Open(const std::string& file);

  // An object of that class (or interface), or null, after the same rules as Load.
  static Object* LoadAs(std::string_view path, const Type& type);
  static std::shared_ptr<AssetRequest> LoadAsyncAs(std::string_view path, const Type& type);
  static void Run();
  static void Reset();
};

// A content file opened in play. Its scenes can be loaded only while it is open.
class Bundle {
 public:
  // Progress, then `bundle`, or none when the file is missing or damaged.
  class OpenRequest;
  static std::shared_ptr<OpenRequest> OpenAsync(const std::string& file);
  static std::shared_ptr<Bundle> Open(const std::string& file);
  ~Bundle();

  const std::string& Name() const { return name_; }
  std::vector<std::string> AssetPaths() const;
  std::vector<std::string> ScenePaths() const;
  template <class T>
  Ref<T> Load(std::string_view path) { return Ref<T>(dynamic_cast<T*>(LoadAs(path, TypeOf<T>()))); }
  template <class T>
  std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) { return LoadAsyncAs(path, TypeOf<T>()); }
  // Assets that are in use stay alive unless everything is to go.
  void Unload(bool everything);
  static int OpenCount();

  Object* LoadAs(std::string_view path, const Type& type);
  std::shared_ptr<AssetRequest> LoadAsyncAs(std::string_view path, const Type& type);

 private:
  friend class OpenRequest;
  Bundle() = default;
  std::string name_;
  std::shared_ptr<ContentPack> pack_;
};

class Bundle::OpenRequest : public Waitable {
 public:
  bool KeepWaiting() override { return !done; }
  bool done = false;
  float progress = 0;
  std::shared_ptr<Bundle> bundle;
};

// How the bytes of a content entry become an asset, by the entry's ending. Each area of the engine adds its own.
class AssetKinds {
 public:
  using Reader = Ref<Asset> (*)(const std::string& path, std::string bytes);
  static void Add(const char* ending, Reader reader);
  static Reader Find(std::string_view ending);
};

}  // namespace engine
