/*
 * Packs and unpacks gzip data with zlib and zip archives with libzip, all in memory. Unpacking
 * works against a limit in bytes, so that small input can't claim unbounded memory, and damaged
 * input ends in a PackingError. The zip functions share two helpers: one holds the library's error
 * while a source or archive is opened, the other discards an archive that isn't released first.
 */
#include "engine/data/Packing.h"

#include <fmt/format.h>
#include <zip.h>
#include <zlib.h>

#include <algorithm>
#include <memory>

namespace {

// The added 16 makes zlib use the gzip header and trailer instead of its own.
constexpr int GzipFormat = 16 + MAX_WBITS;
// The day takes the lowest five bits, the month the next four, and the years since 1980 those
// above: 33 is year 0, month 1, day 1.
constexpr zip_uint16_t FirstDay = 1 << 5 | 1;  // that a zip can tell: 1 January 1980

// zlib wants a pointer without const even for input, which it only reads. For output the callers
// pass a string of their own that may be written.
Bytef* Bytes(std::string_view text) { return reinterpret_cast<Bytef*>(const_cast<char*>(text.data())); }

struct ZipFailure {
    zip_error_t Error;
    ZipFailure() { zip_error_init(&Error); }
    ~ZipFailure() { zip_error_fini(&Error); }
    // The text is copied into the exception before the destructor frees the library's error.
    [[noreturn]] void Throw(const char* what) { throw PackingError(fmt::format("{}: {}", what, zip_error_strerror(&Error))); }
};

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

}

std::string Gzip(std::string_view content) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw PackingError("The data can't be packed");
    // deflateBound gives the largest size the result can have, so a single call with Z_FINISH is
    // enough. The string is cut to the real length afterwards.
    std::string packed(deflateBound(&stream, content.size()), '\0');
    stream.next_in = Bytes(content);
    stream.avail_in = static_cast<uInt>(content.size());
    stream.next_out = Bytes(packed);
    stream.avail_out = static_cast<uInt>(packed.size());
    int result = deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    if (result != Z_STREAM_END) throw PackingError("The data can't be packed");
    return packed;
}

std::string Gunzip(std::string_view packed, size_t most) {
    z_stream stream{};
    if (inflateInit2(&stream, GzipFormat) != Z_OK) throw PackingError("The data can't be unpacked");
    // Ends the stream on every way out, also when the loop throws.
    std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    stream.next_in = Bytes(packed);
    stream.avail_in = static_cast<uInt>(packed.size());
    std::string content;
    int result = Z_OK;
    while (result == Z_OK) {
        size_t done = content.size();
        if (done >= most) throw PackingError("The data unpacks to more than is allowed");
        // The room at least doubles each round but never exceeds the limit. 100 packed bytes get
        // 464 at first, then 928. After each round the string is cut back to what was really
        // written, so its size tells where to go on.
        content.resize(std::min(most, std::max<size_t>(done * 2, packed.size() * 4 + 64)));
        stream.next_out = Bytes(content) + done;
        stream.avail_out = static_cast<uInt>(content.size() - done);
        result = inflate(&stream, Z_NO_FLUSH);
        content.resize(content.size() - stream.avail_out);
    }
    // Input that ends too early leaves inflate unable to go on. It then returns something other
    // than Z_OK, which ends the loop and lands here.
    if (result != Z_STREAM_END) throw PackingError("The data is damaged or no gzip");
    return content;
}

List<ZipEntry> Unzip(std::string_view bytes, size_t most) {
    ZipFailure failure;
    // The 0 leaves the bytes with the caller. They aren't copied, so they have to stay in place
    // until the archive is discarded at the end of this function.
    zip_source_t* source = zip_source_buffer_create(bytes.data(), bytes.size(), 0, &failure.Error);
    if (!source) failure.Throw("The archive can't be read");
    Archive archive(zip_open_from_source(source, ZIP_RDONLY, &failure.Error), zip_discard);
    if (!archive) {
        // The archive takes over the source only when opening succeeds; after a failure it must be
        // freed here.
        zip_source_free(source);
        failure.Throw("The archive can't be read");
    }

    if (zip_get_num_entries(archive.get(), 0) > MostZipEntries)
        throw PackingError("The archive holds more files than is allowed");
    List<ZipEntry> entries;
    for (zip_int64_t i = 0; i < zip_get_num_entries(archive.get(), 0); ++i) {
        auto index = static_cast<zip_uint64_t>(i);
        zip_stat_t about;
        if (zip_stat_index(archive.get(), index, 0, &about) != 0 || !(about.valid & ZIP_STAT_SIZE) ||
            !(about.valid & ZIP_STAT_NAME))
            throw PackingError("The archive is damaged");
        std::string name = about.name;
        if (name.empty() || name.ends_with('/')) continue;
        // Tested before the content is allocated and before the subtraction, which would wrap
        // around below zero. The limit holds for the sum: with 100 allowed, a file of 60 leaves
        // 40, and a second of 50 throws.
        if (about.size > most) throw PackingError("The archive unpacks to more than is allowed");
        most -= about.size;
        std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(archive.get(), index, 0), zip_fclose);
        std::string content(about.size, '\0');
        // Reading past the end makes the library compare the checksum.
        char more = 0;
        // Too few bytes, more than the stated size, or a failed read all count as damage. A file
        // that couldn't be opened is caught first, before anything reads from it.
        if (!file || zip_fread(file.get(), content.data(), about.size) != static_cast<zip_int64_t>(about.size) ||
            zip_fread(file.get(), &more, 1) != 0)
            throw PackingError(fmt::format("{} in the archive is damaged", name));
        entries.Add({std::move(name), std::move(content)});
    }
    return entries;
}

std::string Zip(const List<ZipEntry>& entries) {
    ZipFailure failure;
    zip_source_t* source = zip_source_buffer_create(nullptr, 0, 0, &failure.Error);
    if (!source) failure.Throw("The archive can't be made");
    // Closing the archive gives up its hold on the source, but the finished bytes are read from it
    // afterwards. This second reference keeps it alive until then.
    zip_source_keep(source);
    std::unique_ptr<zip_source_t, decltype(&zip_source_free)> kept(source, zip_source_free);
    Archive archive(zip_open_from_source(source, ZIP_TRUNCATE, &failure.Error), zip_discard);
    if (!archive) failure.Throw("The archive can't be made");
    for (const ZipEntry& entry : entries) {
        // The content isn't copied and is read only when the archive is closed, so the entries
        // must stay unchanged until then.
        zip_source_t* content = zip_source_buffer(archive.get(), entry.Content.data(), entry.Content.size(), 0);
        const zip_int64_t index = content ? zip_file_add(archive.get(), entry.Name.c_str(), content, ZIP_FL_ENC_UTF_8) : -1;
        if (index < 0) {
            // A source that wasn't added still belongs to this function. Freeing null does
            // nothing, so this also covers a source that couldn't be made.
            zip_source_free(content);
            throw PackingError(fmt::format("{} can't be packed", entry.Name));
        }
        zip_file_set_dostime(archive.get(), static_cast<zip_uint64_t>(index), 0, FirstDay, 0);  // the same files, the same bytes
    }
    // The packing itself happens here. Success frees the archive, so the pointer must be released
    // to avoid a second freeing; after a failure it is still open and gets discarded.
    if (zip_close(archive.get()) != 0) throw PackingError("The archive can't be made");
    (void)archive.release();

    zip_stat_t about;
    // The source now holds the finished archive, and its size tells how much to read.
    if (zip_source_stat(source, &about) != 0 || zip_source_open(source) != 0) throw PackingError("The archive can't be made");
    std::string bytes(about.size, '\0');
    zip_int64_t count = zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    if (count != static_cast<zip_int64_t>(bytes.size())) throw PackingError("The archive can't be made");
    return bytes;
}
