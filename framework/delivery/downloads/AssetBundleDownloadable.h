/*
 * Ties an identifier to bundle names and keeps two things apart: the names, which the operations
 * work from, and the references, which are held only between Retain and Release. Holding a
 * reference keeps its handle alive but doesn't say that the bundle has arrived.
 */
#pragma once
// The asset bundles of one play module, as something to download.
#include <string>
#include <vector>

#include "framework/delivery/bundles/AssetBundleReference.h"
#include "framework/delivery/downloads/Downloadable.h"

namespace MirelContentDownloader {

class AssetBundleDownloadable : public IDownloadable {
 public:
  AssetBundleDownloadable(std::string identifier, std::vector<std::string> assetBundleNames)
      : m_Identifier(std::move(identifier)), m_AssetBundleNames(std::move(assetBundleNames)) {}
  // In a destructor the virtual call runs this class's Release, never an override further down, so
  // the references are given back here.
  ~AssetBundleDownloadable() override { Release(); }

  std::string Identifier() const override { return m_Identifier; }
  const std::vector<std::string>& AssetBundleNames() const { return m_AssetBundleNames; }
  void Retain() override;
  void Release() override;
  std::shared_ptr<IRefreshOperation> CreateRefreshOperation(engine::Component& component) override;
  std::shared_ptr<IDownloadOperation> CreateDownloadOperation(engine::Component& component) override;
  std::shared_ptr<Operation> CreateRemoveOperation(engine::Component& component) override;
  int GetDownloadSize() const override;

 private:
  std::string m_Identifier;
  std::vector<std::string> m_AssetBundleNames;
  std::vector<MirelCore::AssetBundleReference::Pointer> m_AssetBundles;  // held once each
};

}  // namespace MirelContentDownloader
