#pragma once
// What the downloader downloads, and how it reports.
#include <memory>
#include <span>
#include <string>

#include "engine/core/Fields.h"
#include "framework/delivery/downloads/Operation.h"

namespace MirelContentDownloader {

enum class DownloadState { Unknown, Refreshing, Queued, Downloading, Complete, Removal };
inline std::span<const engine::EnumName> EnumNames(DownloadState) {
  static constexpr engine::EnumName names[] = {{"Unknown", 0},     {"Refreshing", 1}, {"Queued", 2},
                                               {"Downloading", 3}, {"Complete", 4},   {"Removal", 5}};
  return names;
}

enum class DownloadError {
  None,
  InsufficientDiskSpace,  // there was too little when the download was asked for
  RunOutOfDiskSpace,
  NoInternet,
  NoWifi,
  LostInternet,
  LostWifi,
  UnknownError,
};
inline std::span<const engine::EnumName> EnumNames(DownloadError) {
  static constexpr engine::EnumName names[] = {
      {"None", 0},   {"InsufficientDiskSpace", 1}, {"RunOutOfDiskSpace", 2}, {"NoInternet", 3},
      {"NoWifi", 4}, {"LostInternet", 5},          {"LostWifi", 6},          {"UnknownError", 7}};
  return names;
}

struct DownloadErrorInfo {
  std::string Error, AssetBundleName, AdaptorType, ErrorMessage;
};

class IDownloadOperation : public Operation {
 public:
  virtual float Progress() const = 0;
  virtual MirelContentDownloader::DownloadError DownloadError() const = 0;  // None: everything is there
  virtual DownloadErrorInfo ErrorInfo() const = 0;
};
class IRefreshOperation : public Operation {
 public:
  bool IsDownloaded = false, IsRemovable = false;
};

class IDownloadable {
 public:
  virtual ~IDownloadable() = default;
  virtual std::string Identifier() const = 0;
  virtual void Retain() = 0;
  virtual void Release() = 0;
  virtual std::shared_ptr<IRefreshOperation> CreateRefreshOperation(engine::Component& component) = 0;
  virtual std::shared_ptr<IDownloadOperation> CreateDownloadOperation(engine::Component& component) = 0;
  virtual std::shared_ptr<Operation> CreateRemoveOperation(engine::Component& component) = 0;
  virtual int GetDownloadSize() const = 0;  // megabytes, rounded up
};

}  // namespace MirelContentDownloader
