#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>
#include <optional>
#include <vector>

#include "platform/object/Exception.h"
#include "platform/text/Number.h"

namespace platform {

namespace {

[[noreturn]] void ThrowBadFormat(std::string_view format) {
    throw FormatException("A number can't be written as \"" + std::string(format) + "\".");
}

// A number as its decimal digits: 0.DIGITS times ten to the scale. Zero has no digits.
struct Decimal {
    std::string digits;
    int scale = 0;
    bool isNegative = false;

    bool IsZero() const { return digits.empty(); }
    char At(int position) const {
        return position >= 0 && position < static_cast<int>(digits.size()) ? digits[position] : '0';
    }

    // Keeps so many digits from the front; half goes away from zero.
    void Round(int count) {
        if (count < static_cast<int>(digits.size())) {
            const bool up = count >= 0 && digits[count] >= '5';
            digits.resize(std::max(count, 0));
            if (up) Increase();
        }
        while (!digits.empty() && digits.back() == '0') digits.pop_back();
        if (digits.empty()) {
            scale = 0;
            isNegative = false;
        }
    }

private:
    void Increase() {
        while (!digits.empty() && digits.back() == '9') digits.pop_back();
        if (digits.empty()) {
            digits = "1";
            ++scale;
        } else {
            ++digits.back();
        }
    }
};

// From a text such as "1.25e-07".
Decimal DecimalIn(std::string_view scientific, bool isNegative) {
    const auto exponent = scientific.find('e');
    Decimal decimal{.isNegative = isNegative};
    for (const char c : scientific.substr(0, exponent)) {
        if (c != '.') decimal.digits += c;
    }
    const auto power = scientific.substr(exponent + (scientific[exponent + 1] == '+' ? 2 : 1));
    std::from_chars(power.data(), power.data() + power.size(), decimal.scale);
    ++decimal.scale;
    decimal.Round(static_cast<int>(decimal.digits.size()));
    return decimal;
}

Decimal DecimalOf(double value, int digits) {
    char text[64];
    const auto end =
        std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific, digits - 1).ptr;
    return DecimalIn({text, end}, std::signbit(value));
}

Decimal DecimalOf(bool isNegative, uint64_t magnitude) {
    Decimal decimal{std::to_string(magnitude), 0, isNegative};
    decimal.scale = static_cast<int>(decimal.digits.size());
    decimal.Round(decimal.scale);
    return decimal;
}

std::string WholePart(const Decimal& number, bool hasGroups) {
    std::string text;
    const int count = std::max(number.scale, 1);
    for (int i = 0; i < count; ++i) {
        if (hasGroups && i > 0 && (count - i) % 3 == 0) text += ',';
        text += number.scale > 0 ? number.At(i) : '0';
    }
    return text;
}

std::string FixedText(Decimal number, int decimals, bool hasGroups) {
    number.Round(number.scale + decimals);
    std::string text = (number.isNegative ? "-" : "") + WholePart(number, hasGroups);
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; ++i) text += number.At(number.scale + i);
    return text;
}

std::string ExponentText(char letter, int exponent, int digits) {
    auto number = std::to_string(std::abs(exponent));
    if (static_cast<int>(number.size()) < digits) number.insert(0, digits - number.size(), '0');
    return std::string(1, letter) + (exponent < 0 ? '-' : '+') + number;
}

std::string ScientificText(Decimal number, int decimals, char letter) {
    number.Round(decimals + 1);
    std::string text = number.isNegative ? "-" : "";
    text += number.At(0);
    if (decimals > 0) text += '.';
    for (int i = 1; i <= decimals; ++i) text += number.At(i);
    return text + ExponentText(letter, number.IsZero() ? 0 : number.scale - 1, 3);
}

// Plain digits, or an exponent for numbers that are long or tiny.
std::string GeneralText(Decimal number, int digits, char letter) {
    number.Round(digits);
    if (number.IsZero()) return "0";
    std::string text = number.isNegative ? "-" : "";
    if (number.scale > digits || number.scale < -3) {
        text += number.digits[0];
        if (number.digits.size() > 1) text += '.' + number.digits.substr(1);
        return text + ExponentText(letter, number.scale - 1, 2);
    }
    text += WholePart(number, false);
    const int last = static_cast<int>(number.digits.size());
    if (last > number.scale) text += '.';
    for (int i = number.scale; i < last; ++i) text += number.At(i);
    return text;
}

// One of the pictures in "positive;negative;zero": "0" a digit in any case, "#" one that counts, "." the
// point, "," between digits for groups and after them for thousands, "%", and literal text, also quoted or
// after a backslash.
class Picture {
public:
    explicit Picture(std::string_view picture) : _picture(picture) {
        int firstZero = -1;
        int lastZero = -1;
        int commas = 0;  // since the last digit before the point
        Walk([&](char sign, std::string_view) {
            if (sign == '0' || sign == '#') {
                if (_point < 0) {
                    _hasGroups |= commas > 0;
                    commas = 0;
                }
                if (sign == '0') lastZero = _places;
                if (sign == '0' && firstZero < 0) firstZero = _places;
                ++_places;
            } else if (sign == '.' && _point < 0) {
                _point = _places;
            } else if (sign == ',' && _places > 0 && _point < 0) {
                ++commas;
            } else if (sign == '%') {
                _scale += 2;
            }
        });
        if (_point < 0) _point = _places;
        _scale -= 3 * commas;
        _leastWhole = firstZero >= 0 ? std::max(0, _point - firstZero) : 0;
        _leastDecimals = std::max(0, lastZero + 1 - _point);
    }

    // The number as far as the picture shows it.
    Decimal Shown(Decimal number) const {
        if (number.IsZero()) return number;
        number.scale += _scale;
        number.Round(number.scale + _places - _point);
        return number;
    }

    std::string Write(const Decimal& number) const {
        std::string text = number.isNegative ? "-" : "";
        const int whole = std::max(number.scale, 0);
        int place = 0;
        const auto writeWhole = [&](int from, int to) {  // digits by their distance from the point
            for (int i = from; i > to; --i) {
                if (i > std::max(whole, _leastWhole)) continue;
                text += i > number.scale ? '0' : number.At(number.scale - i);
                if (_hasGroups && i > 1 && (i - 1) % 3 == 0) text += ',';
            }
        };
        const int decimals = std::max(_leastDecimals, static_cast<int>(number.digits.size()) - number.scale);
        Walk([&](char sign, std::string_view literal) {
            if (sign == '0' || sign == '#') {
                if (place < _point) {
                    // The first place also takes all digits that have none of their own.
                    writeWhole(place == 0 ? std::max(whole, _point) : _point - place, _point - place - 1);
                } else {
                    if (place == 0 && whole > 0) writeWhole(whole, 0);
                    const int decimal = place - _point;
                    if (decimal == 0 && decimals > 0) text += '.';
                    if (decimal < decimals) text += number.At(number.scale + decimal);
                }
                ++place;
            } else if (sign == '\0') {
                text += literal;
            } else if (sign == '%') {
                text += '%';
            }
        });
        return text;
    }

private:
    // Calls visit with each sign of the picture, or with 0 and a literal text.
    template <class Visit>
    void Walk(Visit visit) const {
        for (size_t i = 0; i < _picture.size(); ++i) {
            const char c = _picture[i];
            if (c == '\'' || c == '"') {
                const auto end = std::min(_picture.find(c, i + 1), _picture.size());
                visit('\0', _picture.substr(i + 1, end - i - 1));
                i = end;
            } else if (c == '\\') {
                visit('\0', _picture.substr(++i, 1));
            } else if (std::string_view("0#.,%").find(c) != std::string_view::npos) {
                visit(c, {});
            } else {
                visit('\0', _picture.substr(i, 1));
            }
        }
    }

    std::string_view _picture;
    int _places = 0;  // for digits
    int _point = -1;  // the places before it
    int _scale = 0;
    int _leastWhole = 0;
    int _leastDecimals = 0;
    bool _hasGroups = false;
};

std::vector<std::string_view> PicturesIn(std::string_view format) {
    std::vector<std::string_view> pictures;
    size_t begin = 0;
    for (size_t i = 0; i <= format.size(); ++i) {
        if (i == format.size() || format[i] == ';') {
            pictures.push_back(format.substr(begin, i - begin));
            begin = i + 1;
        } else if (format[i] == '\\' && i + 1 < format.size()) {
            ++i;
        } else if (format[i] == '\'' || format[i] == '"') {
            i = std::min(format.find(format[i], i + 1), format.size() - 1);
        }
    }
    return pictures;
}

std::string PictureText(Decimal number, std::string_view format) {
    const auto pictures = PicturesIn(format);
    const auto has = [&](size_t i) { return i < pictures.size() && !pictures[i].empty(); };
    const bool isByNegative = number.isNegative && has(1);
    const Picture picture(pictures[isByNegative ? 1 : 0]);
    auto shown = picture.Shown(number);
    if (shown.IsZero() && has(2)) return Picture(pictures[2]).Write({});
    if (shown.IsZero() && isByNegative) return Picture(pictures[0]).Write({});
    if (isByNegative) shown.isNegative = false;
    return picture.Write(shown);
}

// "F2" and its like: a letter and up to two digits.
struct LetterFormat {
    char letter = 'G';
    int count = -1;
};
std::optional<LetterFormat> LetterFormatOf(std::string_view format) {
    if (format.empty()) return LetterFormat{};
    const char letter = format[0];
    const bool isLetter = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z');
    const auto digits = format.substr(1);
    if (!isLetter || digits.size() > 2) return std::nullopt;
    LetterFormat result{letter, -1};
    if (digits.empty()) return result;
    const auto [stop, error] = std::from_chars(digits.data(), digits.data() + digits.size(), result.count);
    if (error != std::errc() || stop != digits.data() + digits.size() || result.count < 0)
        return std::nullopt;
    return result;
}

std::string DecimalText(const Decimal& number, LetterFormat by, int digits, std::string_view format) {
    const int decimals = by.count < 0 ? 2 : by.count;
    switch (by.letter) {
        case 'F':
        case 'f':
            return FixedText(number, decimals, false);
        case 'N':
        case 'n':
            return FixedText(number, decimals, true);
        case 'P':
        case 'p': {
            auto hundredfold = number;
            if (!number.IsZero()) hundredfold.scale += 2;
            return FixedText(hundredfold, decimals, true) + " %";
        }
        case 'E':
        case 'e':
            return ScientificText(number, by.count < 0 ? 6 : by.count, by.letter);
        case 'G':
        case 'g':
            return GeneralText(number, by.count > 0 ? by.count : digits, by.letter == 'G' ? 'E' : 'e');
        default:
            ThrowBadFormat(format);
    }
}

template <class T>
std::string FloatText(T value, std::string_view format, int digits, int mostDigits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
    const auto by = LetterFormatOf(format);
    if (!by) return PictureText(DecimalOf(value, digits), format);
    if (by->letter == 'R' || by->letter == 'r') return ToShortestText(value);
    const bool isExact = (by->letter == 'G' || by->letter == 'g')
                             ? by->count > digits
                             : (by->letter | 32) == 'e' && by->count >= digits;
    return DecimalText(DecimalOf(value, isExact ? mostDigits : digits), *by, digits, format);
}

template <class T>
std::string ShortestText(T value) {
    if (!std::isfinite(value)) return FloatText(value, {}, 1, 1);
    char text[64];
    const auto end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific).ptr;
    auto number = DecimalIn({text, end}, std::signbit(value));
    const int digits = std::max(static_cast<int>(number.digits.size()), sizeof(T) == sizeof(float) ? 7 : 15);
    return GeneralText(std::move(number), digits, 'E');
}

}  // namespace

std::string ToText(double value, std::string_view format) { return FloatText(value, format, 15, 17); }
std::string ToText(float value, std::string_view format) { return FloatText(value, format, 7, 9); }

std::string ToShortestText(float value) { return ShortestText(value); }
std::string ToShortestText(double value) { return ShortestText(value); }

std::string IntegerText(bool isNegative, uint64_t magnitude, int bytes, std::string_view format) {
    const auto by = LetterFormatOf(format);
    if (!by) return PictureText(DecimalOf(isNegative, magnitude), format);

    const auto padded = [&](std::string digits) {
        const auto least = static_cast<size_t>(std::max(by->count, 0));
        return digits.size() < least ? std::string(least - digits.size(), '0') + digits : digits;
    };
    switch (by->letter) {
        case 'D':
        case 'd':
            return (isNegative ? "-" : "") + padded(std::to_string(magnitude));
        case 'X':
        case 'x': {
            auto bits = isNegative ? 0 - magnitude : magnitude;
            if (bytes < 8) bits &= (uint64_t{1} << bytes * 8) - 1;
            std::string digits;
            do {
                digits += (by->letter == 'X' ? "0123456789ABCDEF" : "0123456789abcdef")[bits & 15];
                bits >>= 4;
            } while (bits);
            std::reverse(digits.begin(), digits.end());
            return padded(std::move(digits));
        }
        default:
            return DecimalText(DecimalOf(isNegative, magnitude), *by, 20, format);
    }
}

}  // namespace platform
