/*
 * Rewrites whole numbers between bases 2, 8, 10, 16 and 64, and packs texts with zlib into lines
 * of Base64 and back. The numbers go through a string of bits, six for each digit of CHAR_LIST,
 * and ReadBits turns digits into integers or throws. The texts are compressed and then encoded,
 * and the way back undoes this in reverse order, with Pump as the loop that deflate and inflate
 * share. No state is kept between calls.
 */
#include "foundation/conversion/encodings.h"

#include "foundation/text/string_util.h"

#include <charconv>
#include <fmt/format.h>
#include <memory>
#include <openssl/evp.h>
#include <stdexcept>
#define ZLIB_CONST
#include <zlib.h>

namespace Base64Util {

static constexpr size_t k_bitsPerDigit = 6;

// Leading zeros don't count, however many there are.
template <class Bits> static Bits ReadBits(std::string_view digits, int base) {
    Bits bits = 0;
    // For an unsigned type from_chars takes neither a sign nor spaces, and it stops at the first
    // character that is no digit. So the text counts only if end is its very end; an empty text is
    // refused as well.
    const auto [end, error] = std::from_chars(digits.begin(), digits.end(), bits, base);
    if (error == std::errc::result_out_of_range)
        throw std::overflow_error(fmt::format("\"{}\" is too large", digits));
    if (error != std::errc() || end != digits.end())
        throw std::invalid_argument(fmt::format("\"{}\" is no number of base {}", digits, base));
    return bits;
}

std::string BinaryToBase64(std::string_view binaryNum) {
    const size_t count =
        std::max<size_t>((binaryNum.size() + k_bitsPerDigit - 1) / k_bitsPerDigit, 1);
    // Zeros on the left fill the first group: "1000001", which is 65, becomes 000001 000001 and so
    // "11". An empty text becomes six zeros and gives "0".
    const std::string bits = fmt::format("{:0>{}}", binaryNum, count * k_bitsPerDigit);
    std::string digits;
    for (size_t at = 0; at < bits.size(); at += k_bitsPerDigit)
        digits += CHAR_LIST[ReadBits<uint8_t>(bits.substr(at, k_bitsPerDigit), 2)];
    return digits;
}

std::string DecimalToBase64(int number) {
    // -1 is 32 ones. The first of its six digits holds just two of them, which gives "3/////".
    return BinaryToBase64(fmt::format("{:b}", uint32_t(number)));
}

std::string OctalToBase64(std::string_view octalNum) {
    return DecimalToBase64(int(ReadBits<uint32_t>(octalNum, 8)));
}

std::string HexadecimalToBase64(std::string_view hexadecimalNum) {
    // from_chars doesn't know the prefix "0x" and would stop at the x.
    const auto digits = Kelvane::StringUtil::EnsureNotStartWith(hexadecimalNum, "0x", true);
    return DecimalToBase64(int(ReadBits<uint32_t>(digits, 16)));
}

std::string Base64ToBinary(std::string_view base64) {
    std::string bits;
    for (const char digit : base64)
        if (const size_t value = CHAR_LIST.find(digit); value != CHAR_LIST.npos)
            bits += fmt::format("{:06b}", value);
    return bits;
}

int Base64ToDecimal(std::string_view base64) {
    // Reads 32 bits and takes them as signed, so "3/////" is -1 again. A text without any digit
    // leaves no bits, and ReadBits throws.
    return int(ReadBits<uint32_t>(Base64ToBinary(base64), 2));
}

std::string Base64ToOctal(std::string_view base64) {
    // Takes 64 bits, where Base64ToDecimal takes 32: eleven digits still fit if the first is at
    // most "f", which is 15.
    return fmt::format("{:o}", ReadBits<uint64_t>(Base64ToBinary(base64), 2));
}

std::string Base64ToHexadecimal(std::string_view base64) {
    return fmt::format("{:x}", ReadBits<uint64_t>(Base64ToBinary(base64), 2));
}

} // namespace Base64Util

namespace CompressUtil {

static constexpr int k_rawDeflate = -MAX_WBITS; // no header, no checksum
static constexpr size_t k_lineLength = 76;

static uint8_t* BytesOf(std::string& text) { return reinterpret_cast<uint8_t*>(text.data()); }
static const uint8_t* BytesOf(std::string_view text) {
    return reinterpret_cast<const uint8_t*>(text.data());
}

// Runs deflate or inflate until the stream has ended, and releases it.
static std::string Pump(z_stream& stream, std::string_view input, int (*step)(z_stream*, int),
                        int (*release)(z_stream*)) {
    // Releases the stream on return and on a throw alike.
    const std::unique_ptr<z_stream, int (*)(z_stream*)> guard(&stream, release);
    stream.next_in = BytesOf(input);
    stream.avail_in = uInt(input.size());

    std::string output, piece(4096, 0);
    while (true) {
        stream.next_out = BytesOf(piece);
        stream.avail_out = uInt(piece.size());
        const int status = step(&stream, Z_FINISH);
        output.append(piece, 0, piece.size() - stream.avail_out);
        if (status == Z_STREAM_END) return output;

        // A full piece means that more may come: 10,000 bytes take three rounds, of 4096, 4096 and
        // 1808. Room left over without Z_STREAM_END means that the input ended too early or is
        // invalid.
        const bool needsRoom = (status == Z_OK || status == Z_BUF_ERROR) && stream.avail_out == 0;
        if (!needsRoom) throw std::invalid_argument("the compressed text is damaged or cut short");
    }
}

static std::string Deflated(std::string_view text) {
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, k_rawDeflate, MAX_MEM_LEVEL,
                 Z_DEFAULT_STRATEGY);
    return Pump(stream, text, deflate, deflateEnd);
}

static std::string Inflated(std::string_view packed) {
    z_stream stream{};
    inflateInit2(&stream, k_rawDeflate);
    return Pump(stream, packed, inflate, inflateEnd);
}

static std::string InBase64(std::string_view bytes) {
    std::string digits((bytes.size() + 2) / 3 * 4 + 1, 0); // libcrypto adds a zero
    digits.resize(size_t(EVP_EncodeBlock(BytesOf(digits), BytesOf(bytes), int(bytes.size()))));

    std::string lines = digits.substr(0, k_lineLength);
    // Line breaks stand between lines, not after the last: 100 bytes give 136 digits, in lines of
    // 76 and 60.
    for (size_t at = k_lineLength; at < digits.size(); at += k_lineLength)
        lines += "\r\n" + digits.substr(at, k_lineLength);
    return lines;
}

static std::string FromBase64(std::string_view lines) {
    std::string digits = Kelvane::StringUtil::RemoveChar(lines, " \t\r\n");
    std::string bytes(digits.size() / 4 * 3, 0);
    // libcrypto reads "=" as zero, wherever it stands.
    const size_t padding = digits.size() - std::min(digits.find('='), digits.size());
    // Padding runs from the first "=" to the end, so "a=bc" has 3 and "ab=c" has 2 without ending
    // in "="; both are refused.
    if (digits.size() % 4 != 0 || padding > 2 || (padding > 0 && !digits.ends_with('=')) ||
        EVP_DecodeBlock(BytesOf(bytes), BytesOf(digits), int(digits.size())) != int(bytes.size()))
        throw std::invalid_argument("the compressed text is no Base64");
    // EVP_DecodeBlock counts padding as bytes: "AwA=" gives three, of which two are real.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string Base64FromStringComp(std::string_view st) { return InBase64(Deflated(st)); }

std::string StringFromBase64Comp(std::string_view st) {
    const std::string packed = FromBase64(st);
    // An empty text holds no stream, and Pump would throw for want of its end.
    return packed.empty() ? "" : Inflated(packed);
}

} // namespace CompressUtil
