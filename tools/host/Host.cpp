#include "tools/host/Host.h"

#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <ctime>
#include <map>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace host {

using httplib::Request;
using httplib::Response;

struct Host::State {
  std::unique_ptr<httplib::Server> server;
  std::string certificate;
  std::thread thread;
  // Guards faults and requests, which the server's threads and the host's owner both use.
  std::mutex access;
  std::vector<Fault> faults;
  std::vector<std::string> requests;
  // No lock guards it, and /serve/ reads it from the server's threads, so offers have to be made
  // before Start.
  std::map<std::string, Choice> choices;
  std::atomic<int> go = 0;  // per cent of what is held
};

// --- Faults

static int Number(const std::string& text) {
  // The whole text must be a number: "12a", an empty text and one too big for an int all give 0,
  // which Parse treats as missing.
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() ? number : 0;
}

// "hushwick=503x2" has its "=" at 8 and its last "x" at 12, so 2 is the count and the rest shrinks
// to 12 - 8 - 1 = 3 characters, "503". An "x" before the "=" belongs to the address.
Fault Fault::Parse(const std::string& text) {
  size_t equals = text.find('='), times = text.rfind('x');
  Fault fault{text.substr(0, equals)};
  std::string what = equals == std::string::npos ? "" : text.substr(equals + 1);
  if (times != std::string::npos && times > equals) {
    fault.times = Number(text.substr(times + 1));
    what.resize(times - equals - 1);
  }
  if (what == "wrong")
    fault.wrong = true;
  else if (what == "hold")
    fault.held = true;
  else if (what.starts_with("cut"))
    fault.cutAt = Number(what.substr(3));
  else if (what.starts_with("slow"))
    fault.seconds = static_cast<float>(Number(what.substr(4)));
  else
    fault.status = Number(what);
  // Unknown words and bad counts have become 0 by now, so they end in the exception, as does a
  // status below 300.
  if (fault.times != 0 &&
      (fault.wrong || fault.held || fault.cutAt > 0 || fault.seconds > 0 || fault.status >= 300))
    return fault;
  throw std::invalid_argument("\"" + text +
                              "\" is no fault. It looks like hushwick=503, hushwick=cut70, hushwick=slow4, "
                              "hushwick=hold or hushwick=wrong; hushwick=503x2 happens twice.");
}

void Host::Add(Fault fault) {
  std::lock_guard lock(state_->access);
  state_->faults.push_back(std::move(fault));
}
void Host::ClearFaults() {
  std::lock_guard lock(state_->access);
  state_->faults.clear();
}

// All that apply, as one.
Fault Host::FaultOf(const std::string& address) {
  std::lock_guard lock(state_->access);
  // Only answers added through Get and Post come here, so /serve/ isn't noted.
  state_->requests.push_back(address);
  Fault all;
  for (Fault& fault : state_->faults) {
    // Used-up faults stay in the list with 0 times. An empty fault address is found in every
    // address.
    if (fault.times == 0 || address.find(fault.address) == std::string::npos) continue;
    if (fault.times > 0) --fault.times;
    // Of several faults the last one decides status, cut and seconds, while wrong and held add up.
    if (fault.status) all.status = fault.status;
    if (fault.cutAt) all.cutAt = fault.cutAt;
    if (fault.seconds > 0) all.seconds = fault.seconds;
    all.wrong |= fault.wrong;
    all.held |= fault.held;
  }
  return all;
}

static void Spoil(const Fault& fault, const std::atomic<int>& go, Response& answer) {
  if (!fault.cutAt && fault.seconds <= 0 && !fault.wrong && !fault.held) return;
  std::string body = std::exchange(answer.body, {}), type = answer.get_header_value("Content-Type");
  // set_content_provider adds the type again, and it would stand there twice.
  answer.headers.erase("Content-Type");
  if (fault.wrong && !body.empty()) body[body.size() / 2] ^= 1;
  // With cut70, 2000 bytes end at 1400, but 2000 are still announced, so the client notices the
  // break.
  size_t size = body.size(), end = fault.cutAt ? size * static_cast<size_t>(fault.cutAt) / 100 : size;
  constexpr size_t kParts = 50;
  // For slow4, 2000 bytes go in parts of 41 with 0.08 seconds before each. The 1 added keeps the
  // part above zero for bodies under 50 bytes.
  size_t part = fault.seconds > 0 ? size / kParts + 1 : size;
  auto pause = std::chrono::duration<float>(fault.seconds / kParts);
  // It runs after Spoil has returned, so it owns the body; go is a reference because later changes
  // must reach a body on hold.
  auto send = [=, &go, body = std::move(body)](size_t at, size_t, httplib::DataSink& sink) {
    if (at >= end) return false;
    size_t open = fault.held ? std::min(end, size * static_cast<size_t>(go) / 100) : end;
    std::this_thread::sleep_for(at < open ? pause : std::chrono::duration<float>(0.01f));
    // While on hold it writes nothing and returns true, so httplib asks again with the same
    // offset. The first test also keeps open - at from wrapping when go has been lowered.
    return at >= open || sink.write(body.data() + at, std::min(part, open - at));
  };
  answer.set_content_provider(size, type, std::move(send));
}

// --- The server

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Certificate = std::unique_ptr<X509, decltype(&X509_free)>;

// For this machine, for a day.
static Certificate Sign(EVP_PKEY* key) {
  Certificate certificate(X509_new(), &X509_free);
  X509* x509 = certificate.get();
  // Versions count from zero: 2 is X.509 v3, which extensions need.
  X509_set_version(x509, 2);
  ASN1_INTEGER_set(X509_get_serialNumber(x509), std::time(nullptr));
  X509_gmtime_adj(X509_getm_notBefore(x509), -60);
  X509_gmtime_adj(X509_getm_notAfter(x509), 24 * 60 * 60);
  X509_NAME* name = X509_get_subject_name(x509);
  X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                             -1, -1, 0);
  X509_set_issuer_name(x509, name);
  X509_EXTENSION* addresses =
      X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1,DNS:localhost");
  X509_add_ext(x509, addresses, -1);
  // X509_add_ext has put in a copy, so this one is still ours to free.
  X509_EXTENSION_free(addresses);
  X509_set_pubkey(x509, key);
  // The signature covers the fields above, so it has to come last.
  if (!X509_sign(x509, key, EVP_sha256())) throw std::runtime_error("The certificate can't be signed.");
  return certificate;
}

static std::string ToPem(X509* certificate) {
  std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), &BIO_free);
  PEM_write_bio_X509(memory.get(), certificate);
  char* text = nullptr;
  long length = BIO_get_mem_data(memory.get(), &text);
  return {text, static_cast<size_t>(length)};
}

const std::string& Host::Certificate() const { return state_->certificate; }

Host::Host(int port, bool secure) : state_(std::make_unique<State>()) {
  if (secure) {
    Key key(EVP_RSA_gen(2048), &EVP_PKEY_free);
    // Inside Host the bare name would mean the method Certificate.
    host::Certificate certificate = Sign(key.get());
    state_->certificate = ToPem(certificate.get());
    state_->server = std::make_unique<httplib::SSLServer>(certificate.get(), key.get());
  } else {
    state_->server = std::make_unique<httplib::Server>();
  }
  state_->server->set_keep_alive_max_count(1);  // it couldn't stop while somebody is connected
  const char* name = "127.0.0.1";
  if (port == 0)
    port = state_->server->bind_to_any_port(name);
  else if (!state_->server->bind_to_port(name, port))
    port = -1;
  if (port < 0) throw std::runtime_error("The port can't be used.");
  address_ = (secure ? "https://127.0.0.1:" : "http://127.0.0.1:") + std::to_string(port);
  Offer("go", [this](const std::string& value) { state_->go = std::clamp(Number(value), 0, 100); });
}

Host::~Host() {
  // Without Start there is no thread to end. With it, the loop waits until the server runs,
  // because a stop that comes earlier has no effect and join would wait forever.
  if (!state_->thread.joinable()) return;
  while (!state_->server->is_running()) std::this_thread::yield();
  state_->server->stop();
  state_->thread.join();
}

Host::Answer Host::WithFaults(Answer answer) {
  return [this, answer = std::move(answer)](const Request& request, Response& response) {
    Fault fault = FaultOf(request.target);
    // The service isn't even called, so a 503 on a new account creates none. With the other faults
    // it does its work first.
    if (fault.status) {
      response.status = fault.status;
      return;
    }
    answer(request, response);
    Spoil(fault, state_->go, response);
  };
}
void Host::Get(const std::string& pattern, Answer answer) {
  state_->server->Get(pattern, WithFaults(std::move(answer)));
}
void Host::Post(const std::string& pattern, Answer answer) {
  state_->server->Post(pattern, WithFaults(std::move(answer)));
}

void Host::Offer(const std::string& name, Choice choice) { state_->choices[name] = std::move(choice); }

void Host::Choose(const std::string& text) {
  size_t equals = text.find('=');
  auto offer = state_->choices.find(text.substr(0, equals));
  // A name that is offered wins over a fault for the same address.
  if (offer == state_->choices.end()) return Add(Fault::Parse(text));
  offer->second(equals == std::string::npos ? "" : text.substr(equals + 1));
}

void Host::Start() {
  // What play scripts say by "serve".
  state_->server->Get("/serve/(.+)", [this](const Request& request, Response& response) {
    try {
      Choose(request.matches[1]);
    } catch (const std::exception& error) {
      response.status = 400;
      response.set_content(error.what(), "text/plain");
    }
  });
  // listen_after_bind returns only after stop, so it needs a thread of its own.
  state_->thread = std::thread([this] { state_->server->listen_after_bind(); });
}

std::vector<std::string> Host::TakeRequests() {
  std::lock_guard lock(state_->access);
  return std::exchange(state_->requests, {});
}

}  // namespace host
