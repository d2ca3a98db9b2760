#pragma once
// The resource store: the content file that is always open.
#include <memory>
#include <string>
#include <string_view>

#include "engine/content/AssetRequest.h"
#include "engine/core/Type.h"

namespace engine {

class Resources {
 public:
  // "Hushwick/ContentInfo", without ending. None when there is no such asset or when it isn't a T. For a
  // template, T may be SceneObject or the class of a component of its root. Assets are loaded once and
  // shared.
  template <class T>
  static Ref<T> Load(std::string_view path) {
    return Ref<T>(dynamic_cast<T*>(LoadAs(path, TypeOf<T>())));
  }
  template <class T>
  static std::shared_ptr<AssetRequest> LoadAsync(std::string_view path) {
    return LoadAsyncAs(path, TypeOf<T>());
  }
  // An object of that class (or interface), or null, after the same rules.
  static Object* LoadAs(std::string_view path, const Type& type);
  static std::shared_ptr<AssetRequest> LoadAsyncAs(std::string_view path, const Type& type);

  // Forgets an asset of the store or of a bundle: the next load makes a new one. Whoever holds the old one
  // keeps it.
  static void Unload(Object* asset);
  // Frees everything of the store and the bundles that only other content refers to. Takes a few frames.
  static std::shared_ptr<Waitable> ReleaseUnused();

  // At start. False when the file is missing or damaged, which the log says.
  static bool Open(const std::string& file);
  // Closes everything, for tests.
  static void Reset();
};

}  // namespace engine
