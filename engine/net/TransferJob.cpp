/*
 * Carries out one Transfer with libcurl. The constructor turns the request into options of an easy
 * handle and opens the files. While the handle runs, libcurl calls back: before a request goes
 * out, to judge the address; for header lines; and for pieces of the body, which Take passes to
 * the text or to a partial file. Finish then checks the file, moves it into place and publishes
 * the outcome. A callback that stops the transfer puts its reason in error_ first, and Finish
 * prefers that to libcurl's own message.
 */
#include "engine/net/TransferJob.h"

#include <strings.h>
#include <zlib.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace engine {

static constexpr long kLongestSilence = 60;  // seconds without a byte, for requests without a time-out
// 2,097,152 bytes of text and 1,048,576 of headers.
static constexpr size_t kLongestText = 2 << 20, kLongestHeaders = 1 << 20;

TransferJob::File TransferJob::Open(const std::string& path, const char* mode) {
  File file(std::fopen(path.c_str(), mode));
  if (!file) throw std::runtime_error(path + ": " + std::strerror(errno));
  return file;
}

TransferJob::TransferJob(std::shared_ptr<Transfer> transfer)
    : transfer_(std::move(transfer)), easy_(curl_easy_init()) {
  Set(CURLOPT_PRIVATE, this);
  // Keeps libcurl from using signals for its time-outs, which don't go well with several threads.
  Set(CURLOPT_NOSIGNAL, 1L);
  Set(CURLOPT_BUFFERSIZE, 256 * 1024L);
  Set(CURLOPT_ERRORBUFFER, libraryError_);
  if (transfer_->timeout > 0) {
    // libcurl takes 0 as no time-out at all, so a tiny one is raised to 1 ms: 2.5 seconds give
    // 2500, 0.0004 give 1.
    Set(CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(transfer_->timeout * 1000)));
  } else {
    // Without a time-out, the transfer ends when it stays below one byte a second for 60 seconds,
    // however long it takes as a whole.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, kLongestSilence);
  }
  SetAddress();
  SetBody();
  SetParts();
  SetHeaders();
  if (transfer_->saveFile.empty()) return;
  // Of its own: one that was given up may still be there when the next one begins. Called as Files calls what
  // isn't whole yet, so that it goes at the next start after a kill.
  static int count = 0;
  // Padded to six digits: the seventh file ends in ".new-000007".
  const std::string number = std::to_string(++count % 1000000);
  partialFile_ = transfer_->saveFile + ".new-" + std::string(6 - number.size(), '0') + number;
  // Opened before anything is sent, so a path that can't be written throws from the constructor.
  out_ = Open(partialFile_, "wb");
}

static bool IsSecure(const char* address) { return strncasecmp(address, "https:", 6) == 0; }
bool TransferJob::MayFollow(bool wasSecure, const char* address) { return !wasSecure || IsSecure(address); }

// Its name and port. The way there may become a secure one.
static std::string_view ServerOf(std::string_view address) {
  // Without the scheme, http and https on the same host compare as equal. What stays ends before
  // the path, as in "host:8080" from "host:8080/a?b".
  if (const size_t scheme = address.find("://"); scheme != address.npos) address.remove_prefix(scheme + 3);
  return address.substr(0, address.find_first_of("/?#"));
}

// A body may hold a password or a token. (Authorization headers never go to another server.)
bool TransferJob::MaySendTo(const std::string& address) {
  const char* method = nullptr;
  curl_easy_getinfo(Handle(), CURLINFO_EFFECTIVE_METHOD, &method);
  // The first address sets the server, and later ones are compared with that, not with the one
  // before.
  if (server_.empty()) server_ = ServerOf(address);
  // On a 301, 302 or 303 libcurl turns a POST into a GET, which carries no body and may go
  // elsewhere. A 307 or 308 keeps the POST, so another server is refused.
  return server_ == ServerOf(address) || !method || std::string_view(method) != "POST";
}

void TransferJob::SetAddress() {
  Set(CURLOPT_URL, transfer_->address.c_str());
  // As other programs do, it trusts those in the file that the user names.
  if (const char* trusted = std::getenv("SSL_CERT_FILE")) Set(CURLOPT_CAINFO, trusted);
  Set(CURLOPT_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
  Set(CURLOPT_FOLLOWLOCATION, 1L);
  Set(CURLOPT_MAXREDIRS, 10L);
  // Called for each address on the way, before anything is sent there.
  Set(CURLOPT_PREREQDATA, this);
  // The plus turns the lambda into a plain function pointer; curl_easy_setopt has variable
  // arguments and can't take a closure.
  Set(
      CURLOPT_PREREQFUNCTION, +[](void* self, char*, char*, int, int) {
        auto& job = *static_cast<TransferJob*>(self);
        const char* address = "";
        curl_easy_getinfo(job.Handle(), CURLINFO_EFFECTIVE_URL, &address);
        if (!MayFollow(job.secure_, address)) {
          job.error_ = "The server leads from a secure address to an insecure one.";
          return CURL_PREREQFUNC_ABORT;
        }
        // Set after the check, so an address is compared with the one before it. The first passes
        // because secure_ starts as false.
        job.secure_ = IsSecure(address);
        if (!job.MaySendTo(address)) {
          job.error_ = "The server leads to another one with what was meant for itself.";
          return CURL_PREREQFUNC_ABORT;
        }
        return CURL_PREREQFUNC_OK;
      });
}

void TransferJob::SetHeaders() {
  for (const std::string& header : transfer_->headers)
    headers_.reset(curl_slist_append(headers_.release(), header.c_str()));
  headers_.reset(curl_slist_append(headers_.release(), "Expect:"));  // don't ask before sending a body
  Set(CURLOPT_HTTPHEADER, headers_.get());
  Set(CURLOPT_HEADERDATA, this);
  Set(
      CURLOPT_HEADERFUNCTION, +[](char* line, size_t, size_t length, void* self) {
        auto& job = *static_cast<TransferJob*>(self);
        auto& headers = job.transfer_->answerHeaders;
        std::string_view text(line, length);
        // Counted over the whole chain of redirections, as the sum isn't reset when the headers
        // are cleared. Returning 0 for a line that has a length makes libcurl stop.
        if ((job.headerBytes_ += length) > kLongestHeaders) {
          job.error_ = "The answer's headers have no end.";
          return size_t{0};
        }
        if (text.starts_with("HTTP/"))
          headers.clear();  // those before belong to a redirection
        else if (text.size() > 2)
          headers.emplace_back(text.substr(0, text.find_last_not_of("\r\n ") + 1));
        return length;
      });
  Set(CURLOPT_WRITEDATA, this);
  Set(
      CURLOPT_WRITEFUNCTION, +[](char* bytes, size_t, size_t count, void* self) -> size_t {
        return static_cast<TransferJob*>(self)->Take({bytes, count}) ? count : 0;
      });
}

void TransferJob::SetBody() {
  if (transfer_->method != "POST" || !transfer_->parts.empty()) return;
  Set(CURLOPT_POST, 1L);
  if (transfer_->bodyFile.empty()) {
    // With the size given, zero bytes in the body don't cut it short.
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(transfer_->body.size()));
    // libcurl keeps this pointer and copies nothing; the body stays alive because the job shares
    // the Transfer.
    Set(CURLOPT_POSTFIELDS, transfer_->body.c_str());
    return;
  }
  in_ = Open(transfer_->bodyFile, "rb");
  std::fseek(in_.get(), 0, SEEK_END);
  Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(std::ftell(in_.get())));
  std::rewind(in_.get());
  // No read function is set, so libcurl reads the FILE with fread.
  Set(CURLOPT_READDATA, in_.get());
  Set(CURLOPT_SEEKDATA, in_.get());
  // Lets libcurl go back in the file when it has to send the body again, for example after a
  // redirection.
  Set(
      CURLOPT_SEEKFUNCTION, +[](void* file, curl_off_t offset, int from) {
        return std::fseek(static_cast<FILE*>(file), static_cast<long>(offset), from) == 0
                   ? CURL_SEEKFUNC_OK
                   : CURL_SEEKFUNC_FAIL;
      });
}

void TransferJob::SetParts() {
  if (transfer_->parts.empty()) return;
  form_.reset(curl_mime_init(easy_.get()));
  for (const Transfer::Part& part : transfer_->parts) {
    curl_mimepart* field = curl_mime_addpart(form_.get());
    curl_mime_name(field, part.name.c_str());
    // Copied by libcurl, with its length, so values may hold zero bytes.
    curl_mime_data(field, part.value.data(), part.value.size());
    if (!part.fileName.empty()) curl_mime_filename(field, part.fileName.c_str());
    if (!part.contentType.empty()) curl_mime_type(field, part.contentType.c_str());
  }
  Set(CURLOPT_MIMEPOST, form_.get());
}

bool TransferJob::Take(std::string_view bytes) {
  long status = 0;
  curl_off_t expected = 0;
  curl_easy_getinfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
  curl_easy_getinfo(Handle(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
  // This is -1 while the length isn't known, which WebRequest::Progress shows as 0.
  transfer_->expected = expected;
  transfer_->received += static_cast<int64_t>(bytes.size());
  // With a file to save, the body of a 404 still goes to the text, so an error page can't end up
  // in the file.
  return out_ && status / 100 == 2 ? TakeFile(bytes) : TakeText(bytes);
}

bool TransferJob::TakeText(std::string_view bytes) {
  if (transfer_->text.size() + bytes.size() > kLongestText) {
    error_ = "The answer has no end.";
    return false;
  }
  transfer_->text.append(bytes);
  return true;
}

bool TransferJob::TakeFile(std::string_view bytes) {
  saved_ += static_cast<int64_t>(bytes.size());
  // Checked before writing, so the file on disk doesn't grow past the limit.
  if (saved_ > transfer_->most) {
    error_ = "What came isn't what was asked for: it is larger.";
    return false;
  }
  if (std::fwrite(bytes.data(), 1, bytes.size(), out_.get()) != bytes.size()) {
    error_ = transfer_->saveFile + ": " + std::strerror(errno);
    return false;
  }
  if (transfer_->checksum)
    checksum_ =
        static_cast<uint32_t>(crc32_z(checksum_, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
  if (!transfer_->sha256.empty()) sha256_.Add(bytes);
  return true;
}

// Gives what went wrong, if anything.
std::string TransferJob::KeepFile() {
  // Closed by hand rather than by the deleter because the result counts: buffered bytes may be
  // written only now, and a full disk shows here.
  FILE* file = out_.release();
  int closed = std::fclose(file);
  if ((transfer_->checksum && *transfer_->checksum != checksum_) ||
      (!transfer_->sha256.empty() && transfer_->sha256 != sha256_.Finish()))
    return "What came isn't what was asked for: its checksum differs.";
  // Renamed only after the checksums agree, so a wrong file doesn't replace an earlier good one.
  if (closed != 0 || std::rename(partialFile_.c_str(), transfer_->saveFile.c_str()) != 0)
    return transfer_->saveFile + ": " + std::strerror(errno);
  return {};
}

void TransferJob::Finish(CURLcode code) {
  long status = 0;
  curl_easy_getinfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
  transfer_->status = status;
  if (code != CURLE_OK && error_.empty()) error_ = *libraryError_ ? libraryError_ : curl_easy_strerror(code);
  if (out_ && error_.empty() && status / 100 == 2) error_ = KeepFile();
  // KeepFile empties out_, so a file still open here wasn't kept, for instance after a 404, and
  // its partial file must go.
  if (out_ || !error_.empty()) GiveUp();
  transfer_->error = error_;
  // Must come last: readers look at the other fields once they see kDone, and this atomic store
  // makes them visible to other threads.
  transfer_->state = Transfer::State::kDone;
}

void TransferJob::GiveUp() {
  // Closes the file, if it is open, before it is removed.
  out_ = nullptr;
  if (!partialFile_.empty()) std::remove(partialFile_.c_str());
}

}  // namespace engine
