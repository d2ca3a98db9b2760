#pragma once
// What the downloader downloads, and how it reports.
#include <memory>
#include <string>

#include "framework/delivery/downloads/Operation.h"

namespace MirelContentDownloader {

enum class DownloadState { Unknown, Refreshing, Queued, Downloading, Complete, Removal };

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
