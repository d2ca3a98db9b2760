/*
 * Loads each entry of the given packs and returns pairs of a file and a complaint. Some come from
 * log lines caught during a load, the others from clip tracks and events that suit none of the
 * figures playing the clip. Clip results build up over all entries and are reported at the end,
 * because a later figure may have what an earlier one lacks. Log handler and content store are
 * global, so Run puts the old handler back and clears the store.
 */
#include "tools/author/LoadCheck.h"

#include "engine/animation/AnimatedValue.h"
#include "engine/animation/Animation.h"
#include "engine/animation/Animator.h"
#include "engine/content/ContentStore.h"
#include "engine/content/ObjectReader.h"
#include "engine/core/Log.h"
#include "engine/scene/World.h"

namespace author {

using namespace engine;

static std::vector<std::string> logged;

static void Gather(LogKind kind, const std::string& text, const Object* context) {
  if (kind != LogKind::kLog)
    logged.push_back(text + (context && !context->Name().empty() ? " (" + context->Name() + ")" : ""));
}

LoadCheck::Problems LoadCheck::Run(const std::vector<std::string>& packFiles) {
  LoadCheck check;
  Log::Handler before = Log::SetHandler(&Gather);
  for (const std::string& file : packFiles) {
    auto pack = std::make_shared<PackFile>(file);
    pack->Check();
    ContentStore::Add(pack);
  }
  // Every pack is in the store before the first entry loads, so an entry may need something from a
  // later pack.
  for (const auto& pack : std::vector(ContentStore::Packs()))
    for (const PackEntry& entry : pack->Entries()) check.Load(*pack, entry);
  // Reads the collected clips, so it has to run before they and the store are cleared.
  check.ReportClips();
  check.clips_.clear();
  ContentStore::Clear();
  Log::SetHandler(before);
  return std::move(check.problems_);
}

void LoadCheck::Load(const PackFile& pack, const PackEntry& entry) {
  file_ = entry.path;
  if (entry.kind == PackEntry::Kind::kScene) {
    std::string bytes = pack.Read(entry);
    ObjectReader reader(bytes, &ContentStore::Load);
    reader.Make(true);  // as templates: nothing wakes up
    reader.Fill();
    for (SceneObject* root : reader.Roots()) {
      CheckClips(*root);
      World::FreeTemplate(root);
    }
  } else if (auto root = dynamic_cast<SceneObject*>(ContentStore::Load(pack, entry))) {
    CheckClips(*root);
  }
  // The exchange empties the list, so the next entry isn't charged with these lines again.
  for (const std::string& line : std::exchange(logged, {})) problems_.emplace_back(file_, line);
}

void LoadCheck::CheckClips(SceneObject& root) {
  for (const Ref<Animation>& player : root.GetAllBelow<Animation>(Inactive::kInclude))
    for (const Ref<AnimationState>& state : player->States()) Compare(state->Clip(), player->Owner());
  for (const Ref<Animator>& player : root.GetAllBelow<Animator>(Inactive::kInclude))
    if (player->Controller())
      for (const Ref<AnimationClip>& clip : player->Controller()->Clips()) Compare(clip, player->Owner());
}

void LoadCheck::Compare(const Ref<AnimationClip>& clip, SceneObject& figure) {
  if (!clip) return;
  // One record per clip, however many figures play it. The reference is kept beside the pointer
  // because ReportClips uses the clip after the scene's objects are freed.
  auto& [kept, use] = clips_[clip.Get()];
  kept = clip;
  if (use.file.empty()) use.file = clip->AssetPath().empty() ? file_ : clip->AssetPath();
  use.objects.resize(clip->Tracks().size());
  use.values.resize(clip->Tracks().size());
  use.calls.resize(clip->Events().size());
  for (size_t i = 0; i < clip->Tracks().size(); ++i) {
    const ClipTrack& track = clip->Tracks()[i];
    bool self = track.path.empty() || track.path == ".";
    Ref<SceneObject> object = self ? Ref<SceneObject>(&figure) : figure.FindChild(track.path);
    AnimatedValue value;
    int part;
    if (object) {
      use.objects[i] = true;
      // A hit on one figure stays. If figure A has the object but not the property and figure B
      // has both, the track counts as fine.
      use.values[i] = use.values[i] || value.Find(*object, track.property, part);
    }
  }
  for (size_t i = 0; i < clip->Events().size(); ++i)
    for (Component* component : figure.Components())
      if (HasOperation(*component, clip->Events()[i].call)) use.calls[i] = true;
}

void LoadCheck::ReportClips() {
  for (const auto& [clip, kept] : clips_) {
    const ClipUse& use = kept.second;
    for (size_t i = 0; i < use.objects.size(); ++i) {
      const ClipTrack& track = clip->Tracks()[i];
      // A missing object hides the missing value, so a track gives one message at most. Clips that
      // no figure plays never get here.
      if (!use.objects[i])
        problems_.emplace_back(use.file, "No figure that plays it has the object " + track.path + ".");
      else if (!use.values[i])
        problems_.emplace_back(use.file, track.path + " has no value " + track.property + " to animate.");
    }
    for (size_t i = 0; i < use.calls.size(); ++i)
      if (!use.calls[i])
        problems_.emplace_back(use.file,
                               "No figure that plays it has the operation " + clip->Events()[i].call + ".");
  }
}

}  // namespace author
