/*
 * Works out how strongly the bones pull on a point of a figure's surface. Weights turns the
 * point's distances to the parts of the piece into shares, and hands a share to the part's bone
 * or, through AddAlong, to the links of its chain. Strongest cuts such a list down to four bones.
 * The figure and the piece are kept by reference, so they have to outlive the object.
 */
#include "toolkit/bodies/build/Skin.h"

#include <algorithm>
#include <cmath>

namespace Toolkit::BodyBuild {

using namespace engine;

static constexpr float kWidest = 0.16f;

std::vector<float> Skin::Distances(const Vector3& p) const {
  std::vector<float> distances;
  float least = 1e9f;
  for (int i : piece_) {
    const BodyPart& part = figure_.Parts()[i];
    bool moves = part.kind == BodyPart::Kind::kSolid || part.kind == BodyPart::Kind::kApart;
    // A part this much farther than the nearest would get no share in Weights, so its exact
    // distance isn't worked out. It still gets an entry, as Weights uses one index for the
    // distances and piece_.
    bool far = !moves || part.LeastDistance(p) > std::max(least, 0.0f) + kWidest;
    distances.push_back(far ? 1e9f : part.Distance(p));
    least = std::min(least, distances.back());
  }
  return distances;
}

std::vector<float> Skin::Weights(const Vector3& p) const {
  std::vector<float> weights(figure_.Bones().Bones().size()), distances = Distances(p);
  size_t nearest =
      static_cast<size_t>(std::min_element(distances.begin(), distances.end()) - distances.begin());
  for (size_t i = 0; i < piece_.size(); ++i) {
    // Parts that are hardly blended keep their weights to themselves.
    float blend = figure_.Parts()[piece_[std::max(i, nearest)]].blend;
    // With a blend of 0.05 the reach is 0.08: a part 0.04 farther than the nearest has a share of
    // 0.5, which squared counts 0.25 against 1.
    float share = 1 - (distances[i] - distances[nearest]) / Clamp(blend * 1.6f, 0.07f, kWidest);
    if (share <= 0) continue;
    const BodyPart& part = figure_.Parts()[piece_[i]];
    if (part.chain < 0)
      weights[part.boneIndex] += share * share;
    else
      AddAlong(figure_.Bones().Chains()[part.chain], p, share * share, weights);
  }
  float all = 0;
  for (float weight : weights) all += weight;
  for (float& weight : weights) weight /= all;
  return weights;
}

// Each link reaches half of its neighbours.
void Skin::AddAlong(const Skeleton::Chain& chain, const Vector3& p, float share,
                    std::vector<float>& weights) const {
  float nearest = 1e9f, place = 0;
  int links = static_cast<int>(chain.bones.size());
  for (int i = 0; i < links; ++i) {
    Vector3 way = chain.joints[i + 1] - chain.joints[i];
    float along = Clamp01(Dot(p - chain.joints[i], way) / std::max(way.SqrLength(), 1e-9f));
    float distance = (p - chain.joints[i] - way * along).SqrLength();
    if (distance >= nearest) continue;
    nearest = distance;
    place = static_cast<float>(i) + along;
  }
  // The parent stands in as link -1. In the middle of a link that link gets 0.75 and its
  // neighbours 0.125 each; at a joint both sides get 0.5.
  for (int i = chain.parent < 0 ? 0 : -1; i < links; ++i) {
    float middle = static_cast<float>(i) + 0.5f, away = std::abs(place - middle);
    // No link follows the last one, so past its middle it keeps its 0.75 instead of fading.
    if (i == links - 1 && place > middle) away = 0;
    float reach = 0;
    if (away < 0.5f)
      reach = 0.75f - away * away;
    else if (away < 1.5f)
      reach = 0.5f * (1.5f - away) * (1.5f - away);
    weights[i < 0 ? chain.parent : chain.bones[i]] += share * reach;
  }
}

BoneWeight Skin::Strongest(std::vector<float> weights) {
  BoneWeight strongest;
  float all = 0;
  for (int i = 0; i < 4; ++i) {
    auto most = std::max_element(weights.begin(), weights.end());
    bool counts = *most > 0.02f;
    strongest.bone[i] = counts ? static_cast<uint8_t>(most - weights.begin()) : 0;
    strongest.weight[i] = counts ? *most : 0;
    all += strongest.weight[i];
    *most = 0;
  }
  for (float& weight : strongest.weight) weight /= all;
  return strongest;
}

}  // namespace Toolkit::BodyBuild
