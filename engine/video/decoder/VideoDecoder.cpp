/*
 * Reads a video with FFmpeg, from memory or from a path, and hands out its pictures in order with
 * the sound found on the way. Next asks the video decoder for a picture and calls Feed for another
 * packet when it has none. Feed gives packets of the audio track to their own decoder, and
 * TakeSamples gathers the result in sound_ until TakeSound fetches it. Draw converts the picture
 * that Next found last, so it has to come before the following Next. Seek empties the decoders and
 * sets the first frame that Next may return.
 */
#include "engine/video/decoder/VideoDecoder.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/imgutils.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>

namespace engine {

// FFmpeg's functions take the address of a pointer and set it to null. Here that is the parameter,
// a copy, which is enough since the owner is giving the object up anyway.
void VideoDecoder::Freer::operator()(AVCodecContext* decoder) const { avcodec_free_context(&decoder); }
void VideoDecoder::Freer::operator()(AVFormatContext* file) const { avformat_close_input(&file); }
void VideoDecoder::Freer::operator()(AVFrame* frame) const { av_frame_free(&frame); }
// avio_context_free leaves the buffer alone, so it goes first, while its pointer can still be
// read. It is taken from the context because FFmpeg may have replaced the one given at the start.
void VideoDecoder::Freer::operator()(AVIOContext* input) const {
  av_freep(&input->buffer);
  avio_context_free(&input);
}
void VideoDecoder::Freer::operator()(AVPacket* packet) const { av_packet_free(&packet); }
void VideoDecoder::Freer::operator()(SwrContext* converter) const { swr_free(&converter); }
void VideoDecoder::Freer::operator()(SwsContext* scaler) const { sws_freeContext(scaler); }

// FFmpeg reports failure as a negative number. Others, such as a stream's index, are passed
// through.
static int Check(int result) {
  if (result >= 0) return result;
  char text[AV_ERROR_MAX_STRING_SIZE] = "";
  av_strerror(result, text, sizeof(text));
  throw std::runtime_error(std::string("This video can't be played: ") + text);
}

// FFmpeg calls this with the pointer given to avio_alloc_context. With 100 bytes left and 65536
// wanted it returns 100, and the next call reports the end; 0 wouldn't count as the end.
int VideoDecoder::ReadBytes(void* self, uint8_t* to, int size) {
  auto& file = *static_cast<VideoDecoder*>(self);
  int count =
      static_cast<int>(std::min<int64_t>(size, static_cast<int64_t>(file.bytes_->size()) - file.place_));
  if (count <= 0) return AVERROR_EOF;
  std::memcpy(to, file.bytes_->data() + file.place_, static_cast<size_t>(count));
  file.place_ += count;
  return count;
}

int64_t VideoDecoder::SeekBytes(void* self, int64_t offset, int from) {
  auto& file = *static_cast<VideoDecoder*>(self);
  auto size = static_cast<int64_t>(file.bytes_->size());
  // This asks for the size and mustn't move the place.
  if (from == AVSEEK_SIZE) return size;
  int64_t place = offset + (from == SEEK_CUR ? file.place_ : from == SEEK_END ? size : 0);
  // The place just behind the last byte is allowed; the next read then reports the end. A refused
  // seek leaves place_ as it was.
  if (place < 0 || place > size) return -1;
  return file.place_ = place;
}

VideoDecoder::VideoDecoder(std::shared_ptr<const std::string> bytes, const std::string& path)
    : bytes_(std::move(bytes)),
      packet_(av_packet_alloc()),
      picture_(av_frame_alloc()),
      samples_(av_frame_alloc()),
      drawn_(av_frame_alloc()) {
  // The order matters: tracks are looked up in the opened file, and ReadForm needs both tracks. A
  // video without sound is fine, one without a picture isn't.
  Open(path);
  video_ = OpenTrack(AVMEDIA_TYPE_VIDEO);
  if (!video_.stream) throw std::runtime_error("There is no picture in this video.");
  audio_ = OpenTrack(AVMEDIA_TYPE_AUDIO);
  ReadForm();
}

VideoDecoder::~VideoDecoder() = default;

void VideoDecoder::Open(const std::string& path) {
  // This holds for FFmpeg in the whole process, not just for this file.
  av_log_set_level(AV_LOG_FATAL);
  AVFormatContext* file = avformat_alloc_context();
  if (bytes_) {
    constexpr int kBuffer = 65536;
    // The context keeps this pointer for its callbacks, so the decoder has to stay at its address.
    // input_ is declared before file_ and thus outlives it on destruction.
    input_.reset(avio_alloc_context(static_cast<uint8_t*>(av_malloc(kBuffer)), kBuffer, 0, this, &ReadBytes,
                                    nullptr, &SeekBytes));
    file->pb = input_.get();
  }
  // Others, playlists for instance, open further files and addresses.
  AVDictionary* options = nullptr;
  av_dict_set(&options, "format_whitelist", "mov,mp4,m4a,3gp,3g2,mj2,matroska,webm,nut", 0);
  // The prefix keeps a colon in the path from being read as the name of a protocol. With bytes
  // there is no path, and FFmpeg reads through pb.
  const int opened = avformat_open_input(&file, bytes_ ? nullptr : ("file:" + path).c_str(), nullptr,
                                         &options);  // frees the file when it fails
  // What FFmpeg didn't use is left in the options, so they are freed before Check may throw. file_
  // takes the file over after Check, since a failed opening has freed it already.
  av_dict_free(&options);
  Check(opened);
  file_.reset(file);
  Check(avformat_find_stream_info(file, nullptr));
}

VideoDecoder::Track VideoDecoder::OpenTrack(int kind) {
  const AVCodec* codec = nullptr;
  // Negative when there is no such track or no decoder for it. The empty Track that follows has a
  // null stream, which callers test.
  int index = av_find_best_stream(file_.get(), static_cast<AVMediaType>(kind), -1, -1, &codec, 0);
  if (index < 0) return {};
  Track track{file_->streams[index], Owned<AVCodecContext>(avcodec_alloc_context3(codec))};
  // The decoder needs the track's parameters and the number of threads before it is opened.
  Check(avcodec_parameters_to_context(track.decoder.get(), track.stream->codecpar));
  track.decoder->thread_count = 2;
  Check(avcodec_open2(track.decoder.get(), codec, nullptr));
  return track;
}

void VideoDecoder::ReadForm() {
  const AVStream& stream = *video_.stream;
  // The first picture needn't be at 0. Both tracks are measured from this one start, which keeps
  // sound and picture together.
  if (stream.start_time != AV_NOPTS_VALUE)
    start_ = static_cast<double>(stream.start_time) * av_q2d(stream.time_base);
  form_.width = stream.codecpar->width;
  form_.height = stream.codecpar->height;
  form_.frameRate = av_q2d(av_guess_frame_rate(file_.get(), video_.stream, nullptr));
  constexpr int kLargest = 8192;
  // The speed is tested for being inside the range and then negated, so that a rate that is no
  // number fails, too. The limit on size keeps a drawn picture to 8192 * 8192 * 4 bytes, 256 MiB.
  if (form_.width < 1 || form_.height < 1 || form_.width > kLargest || form_.height > kLargest ||
      !(form_.frameRate > 0.01 && form_.frameRate < 1000))
    throw std::runtime_error("This video has no sensible size or speed.");
  // The track's own length is preferred, then that of the file, in microseconds. An unknown length
  // is negative in FFmpeg and becomes 0.
  double seconds = stream.duration > 0
                       ? static_cast<double>(stream.duration) * av_q2d(stream.time_base)
                       : static_cast<double>(std::max<int64_t>(0, file_->duration)) / AV_TIME_BASE;
  // Not every file says how many pictures it has. 10.01 seconds at 29.97 a second give 300.
  form_.frames = stream.nb_frames > 0 ? stream.nb_frames : std::llround(seconds * form_.frameRate);
  drawn_->width = form_.width;
  drawn_->height = form_.height;
  drawn_->format = AV_PIX_FMT_RGBA;
  constexpr int kBlock = 64;  // bytes
  // The size and format above must be set first, as they decide how much is allocated.
  Check(av_frame_get_buffer(drawn_.get(), kBlock));
  if (!audio_.stream) return;
  form_.rate = audio_.decoder->sample_rate;
  soundFormat_ = audio_.decoder->sample_fmt;
  soundChannels_ = audio_.decoder->ch_layout.nb_channels;
  // One channel stays one; more than two, such as 5.1, are mixed down to two.
  form_.channels = std::min(2, audio_.decoder->ch_layout.nb_channels);
  AVChannelLayout layout;
  av_channel_layout_default(&layout, form_.channels);
  SwrContext* converter = nullptr;
  // Float samples with one buffer per channel, as Sound keeps them. The rate is the same on both
  // sides, so as many samples come out as go in.
  Check(swr_alloc_set_opts2(&converter, &layout, AV_SAMPLE_FMT_FLTP, form_.rate, &audio_.decoder->ch_layout,
                            audio_.decoder->sample_fmt, form_.rate, 0, nullptr));
  converter_.reset(converter);
  Check(swr_init(converter));
}

// Seconds since the first picture.
double VideoDecoder::SecondsOf(const AVFrame& frame, const AVStream& stream) const {
  return static_cast<double>(frame.best_effort_timestamp) * av_q2d(stream.time_base) - start_;
}

// Lands on a picture at or before the one wanted from which decoding can start, and leaves the
// rest to Next. Frame 90 at 30 a second with start_ 0.5 is 3.5 seconds, or 315000 in units of
// 1/90000.
void VideoDecoder::Seek(int64_t frame) {
  const AVStream& stream = *video_.stream;
  double seconds = start_ + static_cast<double>(frame) / form_.frameRate;
  int64_t time = std::llround(seconds / av_q2d(stream.time_base));
  av_seek_frame(file_.get(), stream.index, time, AVSEEK_FLAG_BACKWARD);
  // Drops pictures from the old place. It also lets a decoder that was told of the end take
  // packets again, without which a loop would stop after its first turn.
  avcodec_flush_buffers(video_.decoder.get());
  if (audio_.stream) avcodec_flush_buffers(audio_.decoder.get());
  sound_.clear();
  from_ = frame;
}

// Gives the decoders one more packet. False at the end of the file.
bool VideoDecoder::Feed() {
  // Packets of other tracks are read and dropped.
  bool more = av_read_frame(file_.get(), packet_.get()) >= 0;
  if (!more) {
    // An empty packet tells the decoder that the end has come, so it gives out the pictures it
    // still holds back.
    avcodec_send_packet(video_.decoder.get(), nullptr);
    return false;
  }
  if (packet_->stream_index == video_.stream->index) {
    avcodec_send_packet(video_.decoder.get(), packet_.get());
  } else if (audio_.stream && packet_->stream_index == audio_.stream->index) {
    // The samples are fetched at once, which leaves the audio decoder free for its next packet.
    if (avcodec_send_packet(audio_.decoder.get(), packet_.get()) >= 0) TakeSamples();
  }
  // The packet is used again for the next read, so its data is let go here, whichever track it was
  // for.
  av_packet_unref(packet_.get());
  return true;
}

bool VideoDecoder::Next() {
  for (bool more = true;;) {
    // Asking before feeding means that the decoder has room when a packet is sent. One packet may
    // bring no picture or several.
    int result = avcodec_receive_frame(video_.decoder.get(), picture_.get());
    if (result == AVERROR(EAGAIN) && more) {
      more = Feed();
    } else if (result < 0) {
      return false;
    } else {
      bool timed = picture_->best_effort_timestamp != AV_NOPTS_VALUE;
      // The number comes from the time, so pictures missing in the file leave a gap in the count.
      // At 29.97 a second, 0.0334 seconds give 1.001, thus frame 1. A picture without a time
      // follows the one before it.
      frame_ = timed ? std::llround(SecondsOf(*picture_, *video_.stream) * form_.frameRate) : frame_ + 1;
      // Pictures before the wanted one had to be decoded, since later ones may build on them, but
      // they aren't returned.
      if (frame_ >= from_) return true;
    }
  }
}

// A damaged file may change its sound on the way.
bool VideoDecoder::SuitConverter(const AVFrame& samples) const {
  return samples.format == soundFormat_ && samples.sample_rate == form_.rate &&
         samples.ch_layout.nb_channels == soundChannels_;
}

void VideoDecoder::TakeSamples() {
  while (avcodec_receive_frame(audio_.decoder.get(), samples_.get()) >= 0) {
    // Samples without a time can't be placed, and the converter was set up for one form of
    // samples. Such a piece is left out, which VideoSound fills with silence when later sound
    // arrives.
    if (samples_->best_effort_timestamp == AV_NOPTS_VALUE || !SuitConverter(*samples_)) continue;
    Sound sound;
    // Counted in samples from the first picture: 0.5 seconds at 48000 are 24000. Sound that starts
    // before the picture gets a negative place.
    sound.first = std::llround(SecondsOf(*samples_, *audio_.stream) * form_.rate);
    int count = samples_->nb_samples;
    uint8_t* out[2];
    // With one channel the second pointer stays unset, and the converter doesn't use it.
    for (int c = 0; c < form_.channels; ++c) {
      sound.channels[c].resize(static_cast<size_t>(count));
      out[c] = reinterpret_cast<uint8_t*>(sound.channels[c].data());
    }
    swr_convert(converter_.get(), out, count, const_cast<const uint8_t**>(samples_->extended_data), count);
    sound_.push_back(std::move(sound));
  }
}

void VideoDecoder::Draw(VideoPicture& picture) {
  const AVFrame& from = *picture_;
  // FFmpeg returns the old scaler if it still fits, or frees it and makes another. So it must be
  // released first, or reset would free it a second time. A picture whose size changes on the way
  // is scaled to the size in form_.
  scaler_.reset(sws_getCachedContext(scaler_.release(), from.width, from.height,
                                     static_cast<AVPixelFormat>(from.format), form_.width, form_.height,
                                     AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr));
  if (!scaler_) throw std::runtime_error("The colours of this video aren't known.");
  // HD video mostly uses BT.709; everything else is taken with FFmpeg's default. The wrong table
  // would shift the colours.
  const int* colors =
      sws_getCoefficients(from.colorspace == AVCOL_SPC_BT709 ? SWS_CS_ITU709 : SWS_CS_DEFAULT);
  // The output uses the full range from 0 to 255, the input whichever its frame names. 0 leaves
  // the brightness, and 1 << 16 stands for a contrast and saturation of 1.
  sws_setColorspaceDetails(scaler_.get(), colors, from.color_range == AVCOL_RANGE_JPEG, colors, 1, 0, 1 << 16,
                           1 << 16);
  // Scaling goes to drawn_ and not straight to the pixels, which have no spare room behind their
  // rows.
  sws_scale(scaler_.get(), from.data, from.linesize, 0, from.height, drawn_->data, drawn_->linesize);
  picture.frame = frame_;
  const auto width = static_cast<size_t>(form_.width);
  picture.pixels.resize(width * static_cast<size_t>(form_.height));
  Color32* to = picture.pixels.data() + picture.pixels.size();  // ours go from the bottom up
  // The source's rows may be longer than the picture, so they are copied one by one. With width 2
  // and height 3, row 0 goes to pixels 4 and 5, and row 2 to 0 and 1.
  for (int row = 0; row < form_.height; ++row)
    std::memcpy(to -= width, drawn_->data[0] + static_cast<ptrdiff_t>(row) * drawn_->linesize[0],
                width * sizeof(Color32));
}

}  // namespace engine

// C linkage keeps the name plain, so that it can be looked up in the opened library. The caller
// owns the result and has to delete it. Exceptions from the constructor pass through.
extern "C" engine::VideoFile* OpenVideoFile(std::shared_ptr<const std::string> bytes,
                                            const std::string& path) {
  return new engine::VideoDecoder(std::move(bytes), path);
}
