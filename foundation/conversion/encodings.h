#pragma once

#include <string>
#include <string_view>

// Whole numbers in base 64, with the digits of CHAR_LIST: not the Base64 that texts travel in.
// Negative numbers are written as their 32 bits. A text that is no number, or too long, throws.
namespace Base64Util {

inline constexpr std::string_view CHAR_LIST =
    "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ+/";

std::string BinaryToBase64(std::string_view binaryNum);
std::string OctalToBase64(std::string_view octalNum);
std::string DecimalToBase64(int number);
std::string HexadecimalToBase64(std::string_view hexadecimalNum);

// Characters that are no digits are skipped.
std::string Base64ToBinary(std::string_view base64);
std::string Base64ToOctal(std::string_view base64);
int Base64ToDecimal(std::string_view base64);
std::string Base64ToHexadecimal(std::string_view base64);

} // namespace Base64Util

// A text as a raw DEFLATE stream in standard Base64, in lines of 76 characters.
namespace CompressUtil {

std::string Base64FromStringComp(std::string_view st);
std::string StringFromBase64Comp(std::string_view st); // throws when it is damaged or cut short

} // namespace CompressUtil
