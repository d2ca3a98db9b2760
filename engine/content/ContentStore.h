#pragma once
// All open content files, and what was loaded from them. Resources and Bundle are what play uses.
#include <memory>
#include <string_view>
#include <vector>

#include "engine/content/AssetRequest.h"
#include "engine/content/PackFile.h"
#include "engine/core/Event.h"
#include "engine/core/Type.h"

namespace engine {

class ContentStore {
 public:
  // The one added last is asked first.
  static void Add(std::shared_ptr<PackFile> pack);
  static void Close(const PackFile& pack, bool everything);
  static const std::vector<std::shared_ptr<PackFile>>& Packs();

  // Null when there is no such asset or when it is damaged, which the log says.
  static Object* Load(const Hash128& guid);
  static Object* Load(const PackFile& pack, const PackEntry& entry);
  // The first of that path that is a `type`, or whose root has such a component.
  static Object* Load(const PackFile& pack, std::string_view path, const Type& type);

  static std::shared_ptr<AssetRequest> LoadAsync(std::shared_ptr<PackFile> pack, std::string_view path,
                                                 const Type& type);

  static void Forget(const Object& asset);
  // Destroys what only other content refers to. False when there was nothing.
  enum class From : bool { kAnywhere, kClosedFiles };
  static bool Sweep(From from);
  static void Clear();

  // Called once a frame, from the next one on, until it gives true.
  static void EachFrame(Delegate<bool()> work);
};

// Loads what an entry needs, a part of it in each frame.
class Preload {
 public:
  explicit Preload(const PackEntry& entry);
  // Loads more until the frame's budget is used up, and says how far it is.
  float Go();

  // How much may still be loaded in this frame. It counts bytes, not time, so that play can be repeated.
  static inline int64_t budget = 0;
  static constexpr int64_t kBudget = 4 << 20, kCostOfOne = 64 << 10;

 private:
  std::vector<Hash128> needs_;       // in order: what is needed comes before what needs it
  std::vector<Ref<Object>> loaded_;  // kept until the entry itself holds them
};

}  // namespace engine
