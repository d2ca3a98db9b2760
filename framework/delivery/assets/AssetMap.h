/*
 * Stores records in a list and finds them by either of two strings through one index. Loading and
 * SetValues both rebuild that index, which holds positions in the list, so the list must not
 * change without a rebuild. Value needs the strings Guid and AssetPath.
 */
#pragma once
// What the resource map and the scene map share: records that are found by guid or by asset path.
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace MirelCore {

template <class Value>
class AssetMap : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Values", m_Values); }
  void OnLoaded() override { BuildIndexes(); }

  const std::vector<Value>& Values() const { return m_Values; }
  void SetValues(std::vector<Value> values) {
    m_Values = std::move(values);
    BuildIndexes();
  }
  // An empty value when there is none.
  const Value& Find(const std::string& guidOrAssetPath) const {
    // One shared empty record, so that a miss can return a reference too.
    static const Value none;
    auto found = m_Indexes.find(guidOrAssetPath);
    return found == m_Indexes.end() ? none : m_Values[found->second];
  }
  const Value& ValueForGuid(const std::string& guid) const { return Find(guid); }
  const Value& ValueForAssetPath(const std::string& assetPath) const { return Find(assetPath); }
  // A miss shows as an empty Guid, so a record without one counts as absent.
  bool HasValueForGuid(const std::string& guid) const { return !Find(guid).Guid.empty(); }
  bool HasValueForAssetPath(const std::string& assetPath) const { return !Find(assetPath).Guid.empty(); }

 private:
  void BuildIndexes() {
    m_Indexes.clear();
    // Both strings of a record lead to the same position. Guids and paths share one set of keys,
    // so any repeat throws, even a second empty path.
    for (size_t i = 0; i < m_Values.size(); ++i)
      for (const std::string& key : {m_Values[i].AssetPath, m_Values[i].Guid})
        if (!m_Indexes.emplace(key, i).second)
          throw std::invalid_argument("\"" + key + "\" occurs twice in a map.");
  }
  std::vector<Value> m_Values;
  std::unordered_map<std::string, size_t> m_Indexes;
};

}  // namespace MirelCore
