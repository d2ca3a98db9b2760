/*
 * Declares the job that ties a Transfer to a libcurl easy handle and owns what the handle points
 * to: header list, form, files and error buffer. The job must therefore outlive the handle's work.
 * Construct it, let libcurl run Handle(), then call Finish with the result, or GiveUp to drop the
 * partial file.
 */
#pragma once
// A transfer while the web library works on it.
#include <curl/curl.h>

#include <cstdio>
#include <memory>

#include "engine/core/Sha256.h"
#include "engine/net/Transfer.h"

namespace engine {

class TransferJob {
 public:
  // Throws std::runtime_error when a file can't be opened.
  explicit TransferJob(std::shared_ptr<Transfer> transfer);
  // libcurl holds pointers to this object and to its error buffer, so it can't be copied or moved.
  TransferJob(const TransferJob&) = delete;
  TransferJob& operator=(const TransferJob&) = delete;

  CURL* Handle() const { return easy_.get(); }
  const Transfer& Asked() const { return *transfer_; }
  void Finish(CURLcode code);
  void GiveUp();

  // From one address to the next: never from https to http.
  static bool MayFollow(bool wasSecure, const char* address);

 private:
  struct Freer {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    void operator()(curl_mime* form) const { curl_mime_free(form); }
    void operator()(FILE* file) const { std::fclose(file); }
  };
  using File = std::unique_ptr<FILE, Freer>;
  static File Open(const std::string& path, const char* mode);
  // The value goes through variable arguments unconverted, so it must have the very type the
  // option expects: 1L, not 1.
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(easy_.get(), option, value);
  }
  bool MaySendTo(const std::string& address);
  void SetAddress();
  void SetHeaders();
  void SetBody();
  void SetParts();
  std::string KeepFile();
  bool Take(std::string_view bytes);
  bool TakeText(std::string_view bytes);
  bool TakeFile(std::string_view bytes);

  std::shared_ptr<Transfer> transfer_;
  std::unique_ptr<CURL, Freer> easy_;
  std::unique_ptr<curl_slist, Freer> headers_;
  std::unique_ptr<curl_mime, Freer> form_;
  File in_, out_;
  std::string partialFile_;
  uint32_t checksum_ = 0;
  int64_t saved_ = 0;  // bytes
  Sha256 sha256_;
  size_t headerBytes_ = 0;
  std::string server_;  // the first one
  std::string error_;
  char libraryError_[CURL_ERROR_SIZE] = "";
  bool secure_ = false;
};

}  // namespace engine
