#pragma once
// A content file that is opened in play. Its scenes can be loaded only while it is open.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/AssetRequest.h"
#include "engine/core/Hash128.h"
#include "engine/core/Type.h"

namespace engine {

class PackFile;

class Bundle {
 public:
  class OpenRequest;
  // Checks the whole file over some frames.
  static std::shared_ptr<OpenRequest> OpenAsync(const std::string& file);
  // None when the file is missing or damaged, which the log says.
  static std::shared_ptr<Bundle> Open(const std::string& file);
  ~Bundle();  // unloads it; assets in use stay

  const std::string& Name() const { return name_; }  // the file's, without folder
  Hash128 Hash() const;                              // of its content, as in its stamp
  std::vector<std::string> AssetPaths() const;       // "Assets/Content/Hushwick/Victims.asset"
  std::vector<std::string> ScenePaths() const;

  // By any of the forms "Assets/Content/Hushwick/Victims.asset", "Hushwick/Victims.asset",
  // "Hushwick/Victims".
  template <class T>
  Ref<T> Load(std::string_view path) {
    return Ref<T>(dynamic_cast<T*>(LoadAs(path, TypeOf<T>())));
  }
  template <class T>
  std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) {
    return LoadAsyncAs(path, TypeOf<T>());
  }
  Object* LoadAs(std::string_view path, const Type& type);
  std::shared_ptr<AssetRequest> LoadAsyncAs(std::string_view path, const Type& type);

  // Afterwards nothing can be loaded from it. Assets in use stay, unless everything is to go.
  void Unload(bool everything);
  static int OpenCount();

  // What the catalogue of bundles says of a file, and what a download must match.
  struct Stamp {
    Hash128 hash;
    uint32_t crc = 0;
    int64_t size = 0;
    std::string sha256;
  };
  static Stamp StampOf(const std::string& file);  // throws ContentError when there is no such file

 private:
  explicit Bundle(std::shared_ptr<PackFile> pack);
  std::string name_;
  std::shared_ptr<PackFile> pack_;  // none once unloaded
};

class Bundle::OpenRequest : public Waitable {
 public:
  bool KeepWaiting() override { return !done; }
  bool done = false;
  float progress = 0;
  std::shared_ptr<Bundle> bundle;  // none when it failed
  std::string error;               // then, why
};

}  // namespace engine
