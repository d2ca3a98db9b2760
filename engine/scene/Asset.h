#pragma once
// What content gives to play beside scenes: pictures, sounds, meshes, clips, and configuration assets.
#include <memory>
#include <string>
#include <utility>

#include "engine/core/Object.h"

namespace engine {

// Lives as long as somebody refers to it. A configuration asset derives from it and names its fields; it is
// loaded once and shared, so what play writes into it stays.
class Asset : public Object {
 public:
  // Where it was loaded from, "Hushwick/GhostAnimations.asset"; empty for assets made in play.
  const std::string& AssetPath() const { return path_; }
  void SetAssetPath(const std::string& path) { path_ = path; }

  virtual void OnLoaded() {}  // after content's values were applied

 protected:
  Asset() { GetLife()->freeWhenUnused = true; }

 private:
  std::string path_;
};

template <class T, class... A>
Ref<T> MakeAsset(A&&... arguments) {
  return Ref<T>(new T(std::forward<A>(arguments)...));
}

// A text file, or any bytes.
class TextAsset : public Asset {
 public:
  TextAsset() = default;
  explicit TextAsset(std::string bytes) : bytes_(std::move(bytes)) {}
  const std::string& Bytes() const { return bytes_; }
  const std::string& Text() const { return bytes_; }

 private:
  std::string bytes_;
};

}  // namespace engine
