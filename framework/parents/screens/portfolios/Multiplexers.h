/*
 * Chooses an asset by rules and fetches it when asked. AssetByRuleMultiplexer goes through its
 * entries in order and has the chosen AssetValue resolve itself: to a direct reference, by loading
 * a guid, or by asking another multiplexer. Nothing is remembered between calls, so a change in
 * what the rules see shows at the next Asset(). A chain of multiplexers must not lead back to
 * itself, as the calls would not end.
 */
#pragma once
// Pictures, meshes and texts that depend on the portfolio: the first entry whose rule holds gives its asset,
// even when that is none; the default is for when no rule holds.
#include <algorithm>

#include "engine/core/Log.h"
#include "engine/render/Mesh.h"
#include "engine/render/Sprite.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/parents/screens/portfolios/Rules.h"
#include "framework/texts/LocalizedStringReference.h"

namespace MirelStore {

// Knows the asset's type but not the rule's, so that an AssetValue can refer to a multiplexer of
// whichever rule.
template <class TAsset>
class AbstractAssetMultiplexer : public engine::Component {
 public:
  virtual engine::Ref<TAsset> Asset() const = 0;
};

enum class AssetValueType { None, Asset, AssetGuid, Multiplexer };

// One of three sources for an asset. m_AssetValueType says which field counts; the setters clear
// the others first, and an empty argument leaves None.
template <class TAsset>
class AssetValue {
 public:
  using MultiplexerRef = engine::Ref<AbstractAssetMultiplexer<TAsset>>;
  void Fields(engine::FieldVisitor& f) {
    f("m_AssetValueType", m_AssetValueType), f("m_Asset", m_Asset);
    f("m_AssetGuid", m_AssetGuid), f("m_Multiplexer", m_Multiplexer);
  }
  AssetValueType Type() const { return m_AssetValueType; }
  void SetAsset(engine::Ref<TAsset> asset) {
    Reset();
    // Tested before the move below, which may empty the argument.
    if (asset) m_AssetValueType = AssetValueType::Asset;
    m_Asset = std::move(asset);
  }
  void SetAsset(const std::string& assetGuid) {
    Reset();
    if (!assetGuid.empty()) m_AssetValueType = AssetValueType::AssetGuid;
    m_AssetGuid = assetGuid;
  }
  void SetAsset(MultiplexerRef multiplexer) {
    Reset();
    if (multiplexer) m_AssetValueType = AssetValueType::Multiplexer;
    m_Multiplexer = std::move(multiplexer);
  }
  // Replaces the AssetValue part alone: in an AssetValueByRule the Rule is kept.
  void Reset() { *this = {}; }

  engine::Ref<TAsset> ResolvedAsset() const {
    switch (m_AssetValueType) {
      case AssetValueType::Asset:
        return m_Asset;
      case AssetValueType::AssetGuid:
        return Load();
      case AssetValueType::Multiplexer:
        return m_Multiplexer ? m_Multiplexer->Asset() : nullptr;
      default:
        return nullptr;
    }
  }

 private:
  // Null, with an error in the log, both when loading fails and when what was loaded isn't a
  // TAsset.
  engine::Ref<TAsset> Load() const {
    MirelCore::ResourceReference reference(m_AssetGuid);
    auto request = MirelCore::ResourceReferenceLoader::Load<TAsset>(&reference);
    if (!request->Error().empty()) {
      engine::Log::Error(request->Error());
      return nullptr;
    }
    // The word template is needed because the type of request depends on TAsset.
    auto asset = request->template Asset<TAsset>();
    if (!asset)
      engine::Log::Error("[AssetValue] Asset with guid " + m_AssetGuid + " is not of type " +
                         engine::ClassName(typeid(TAsset)));
    return asset;
  }

  AssetValueType m_AssetValueType = AssetValueType::None;
  engine::Ref<TAsset> m_Asset;
  std::string m_AssetGuid;
  MultiplexerRef m_Multiplexer;
};

template <class TAsset, class TRule>
class AssetByRuleMultiplexer : public AbstractAssetMultiplexer<TAsset> {
 public:
  struct AssetValueByRule : AssetValue<TAsset> {
    TRule Rule;
    void Fields(engine::FieldVisitor& f) {
      AssetValue<TAsset>::Fields(f);
      f("m_Rule", Rule);
    }
  };
  void Fields(engine::FieldVisitor& f) override {
    f("m_AssetsByRules", m_AssetsByRules), f("m_DefaultAsset", m_DefaultAsset);
  }
  engine::Ref<TAsset> Asset() const override {
    for (const AssetValueByRule& value : m_AssetsByRules)
      if (value.Rule.IsRuleSatisfied()) return value.ResolvedAsset();
    return m_DefaultAsset.ResolvedAsset();
  }
  // Asks whether an entry is about this value, not whether its rule holds now. The default doesn't
  // count, and without entries the answer is false.
  bool HasRuleEntryFor(const std::string& ruleValue) const {
    return std::any_of(m_AssetsByRules.begin(), m_AssetsByRules.end(),
                       [&](const AssetValueByRule& value) { return value.Rule.IsRuleEntryFor(ruleValue); });
  }

 private:
  // The order is the priority: of two entries whose rules both hold, the later one is not reached.
  std::vector<AssetValueByRule> m_AssetsByRules;
  AssetValue<TAsset> m_DefaultAsset;
};

}  // namespace MirelStore
