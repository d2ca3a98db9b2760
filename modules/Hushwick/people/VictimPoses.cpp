/*
 * Turns the name of an animation into flip-book objects for one person. Load finds the pictures
 * and keeps them in layers_; Get builds playable objects from them and keeps those in poses_,
 * while GetDirections and GetDiscovery hand a new object to the caller. LoadAssetBundleAsync fills
 * the same layers_ ahead of time, so a later request finds its pictures there.
 * UnloadRoomSpecificAnims empties both stores of what belongs to a room.
 */
#include "modules/Hushwick/people/VictimPoses.h"

#include <algorithm>
#include <iterator>
#include <set>

#include "engine/core/Random.h"
#include "modules/Hushwick/animation/MeshAssetLoader.h"
#include "modules/Hushwick/people/VictimMetaData.h"
#include "modules/Hushwick/rooms/RoomsHandler.h"

using namespace engine;

namespace Hushwick {

// The pictures of one variant. Small devices have fewer of them.
bool VictimPoses::Add(Layers& layers, const std::string& name) const {
  const std::string suffix = RoomsHandler::isLowMemoryDevice ? "_LowMem" : "";
  auto add = [&](Animations& list, const std::string& layer) {
    // False means only that there is no such name, which ends the search for variants in Load. An
    // asset that exists but fails to load still counts as found, though it isn't added.
    if (!MeshAssetLoader::AnimationExists(name + layer + suffix)) return false;
    if (Ref<MeshAnimationAsset> asset = MeshAssetLoader::LoadAnimationAsset(name + layer + suffix))
      list.push_back(asset);
    return true;
  };
  // The body decides whether the variant exists. Light and face are optional, so their lists may
  // be shorter.
  if (!add(layers.body, "")) return false;
  add(layers.light, "_Light");
  add(layers.face, "_Face");
  if (!RoomsHandler::isLowMemoryDevice) add(layers.faceNervous, "_FaceNervous");
  return true;
}

// What small devices do without.
static bool IsLuxury(const std::string& animation) {
  static const std::set<std::string> names = {
      "BrushingTeeth", "SittingIdleNervous", "SittingIdleProfileNervousLeft",
      "RockingHorse",  "Breathing",          "IdleNervousLoop"};
  return names.contains(animation);
}

VictimPoses::Layers& VictimPoses::Load(const std::string& animation) {
  // The entry is made before anything is searched, so a name without pictures is remembered as
  // empty and isn't looked up again.
  auto [found, isNew] = layers_.try_emplace(animation);
  if (!isNew || (RoomsHandler::isLowMemoryDevice && IsLuxury(animation))) return found->second;
  const std::string name = victim_ + "_" + animation;
  // A name without a number takes precedence; numbered variants are tried only if there is none.
  if (Add(found->second, name)) return found->second;
  if (animation == "ScaredLarge" && !RoomsHandler::isLowMemoryDevice) {  // another one in each room
    // The upper bound is exclusive: for "boy" this is Range(1, 3), so _1 or _2. The choice holds
    // until UnloadRoomSpecificAnims forgets it.
    Add(found->second,
        name + "_" + std::to_string(Random::Range(1, VictimMetaData::BigScaresOf(victim_) + 1)));
    return found->second;
  }
  int variants = RoomsHandler::isLowMemoryDevice ? 1 : 100;
  // Stops at the first gap: with _1, _2 and _4 only two variants are loaded.
  for (int i = 1; i <= variants && Add(found->second, name + "_" + std::to_string(i)); ++i) {
  }
  return found->second;
}

static void Append(Animations& list, const Animations& more) {
  std::copy(more.begin(), more.end(), std::back_inserter(list));
}

AnimateQueued* VictimPoses::Get(const std::string& animation, bool loop) {
  // A name without pictures keeps an empty entry, so later calls return null without another try.
  auto [found, isNew] = poses_.try_emplace({animation, loop});
  if (!isNew) return found->second.get();
  // A copy, because the teeth appended below must not get into the stored layers of Idle.
  Layers layers = Load(animation);
  if (layers.body.empty()) return nullptr;
  // Teeth are brushed between other idle moments.
  if (animation == "Idle") {
    const Layers& teeth = Load("BrushingTeeth");
    Append(layers.body, teeth.body);
    Append(layers.light, teeth.light);
    Append(layers.face, teeth.face);
  }
  found->second = std::make_unique<AnimateQueued>(layers.body, layers.light, layers.face, &body_, loop);
  return found->second.get();
}

std::unique_ptr<AnimateDependingOnDirection> VictimPoses::GetDirections(const std::string& gait,
                                                                        bool nervous) {
  Animations body, light, face;
  // An absent picture becomes an empty reference rather than being left out, so that each index
  // stands for the same direction in all three lists.
  auto first = [](const Animations& list) { return list.empty() ? Ref<MeshAnimationAsset>() : list[0]; };
  for (const char* direction : {"Away", "Towards", "Right", "Left"}) {
    const Layers& layers = Load(gait + direction);
    body.push_back(first(layers.body));
    light.push_back(first(layers.light));
    face.push_back(first(nervous && !layers.faceNervous.empty() ? layers.faceNervous : layers.face));
  }
  // Index 2 is right and 3 is left. One of the two is enough; without both there is no gait.
  if (!body[2] && !body[3]) return nullptr;
  return std::make_unique<AnimateDependingOnDirection>(&body_, body, light, face);
}

std::unique_ptr<AnimateRelativeToTransform> VictimPoses::GetDiscovery(SceneObject* left, SceneObject* right) {
  Animations body, light, face;
  auto first = [](const Animations& list) { return list.empty() ? Ref<MeshAnimationAsset>() : list[0]; };
  for (const char* name : {"DiscoverLeft", "DiscoverRight"}) {
    const Layers& layers = Load(name);
    body.push_back(first(layers.body));
    light.push_back(first(layers.light));
    face.push_back(first(layers.face));
  }
  return std::make_unique<AnimateRelativeToTransform>(&body_, "Player", body, light, face, left, right);
}

Routine VictimPoses::LoadAssetBundleAsync() {
  // A second call while one is running ends here, so two loaders never share the list of wanted
  // names.
  if (std::exchange(isAsyncLoadingAnims_, true)) co_return;
  std::vector<std::string> names = VictimMetaData::AnimationNames();
  // The room is read once at the start, so this has to be started after the room has become the
  // current one.
  const std::vector<std::string>& ofRoom =
      VictimMetaData::RoomAnimationNames(RoomsHandler::CurrentRoomName());
  names.insert(names.end(), ofRoom.begin(), ofRoom.end());
  for (size_t next = 0; next < names.size() || !animsToLoadNextOverride_.empty();) {
    std::string name;
    if (animsToLoadNextOverride_.empty()) {
      name = names[next++];
    } else {
      name = animsToLoadNextOverride_.back();
      animsToLoadNextOverride_.pop_back();
    }
    // What is already there costs no frame; only a real load is followed by a wait.
    if (layers_.contains(name)) continue;
    Load(name);
    co_await NextFrame();
  }
  isAsyncLoadingAnims_ = false;
}

void VictimPoses::InjectAnimationToLoadAsync(const std::vector<std::string>& names) {
  std::vector<std::string>& wanted = animsToLoadNextOverride_;
  // Outside a running load nothing is noted, since nobody would take it from the list. Names are
  // taken from the end, so the last one given is loaded first.
  for (const std::string& name : names)
    if (isAsyncLoadingAnims_ && std::find(wanted.begin(), wanted.end(), name) == wanted.end())
      wanted.push_back(name);
}

void VictimPoses::UnloadRoomSpecificAnims() {
  // Destroys the objects that Get handed out for these names, looping or not, so no caller may
  // keep such a pointer beyond this call.
  std::erase_if(poses_, [](const auto& pose) { return VictimMetaData::BelongsToRoom(pose.first.first); });
  std::erase_if(layers_, [](const auto& layers) { return VictimMetaData::BelongsToRoom(layers.first); });
}

}  // namespace Hushwick
