/*
 * Evaluates an arithmetic expression by reducing it group by group. getResult() reads from right
 * to left onto a stack of pieces; at each "(" simpleResult() works out the top of the stack down
 * to the nearest ")", and a single piece with the value takes their place. Operand collects what
 * stands between two operators and judges whether it can be read. Not-a-number passes through the
 * later steps, so one unreadable operand spoils the whole result.
 */
#include "core/CCalculator.h"

#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <limits>
#include <string>
#include <vector>

#include "core/CLog.h"

namespace kv {

namespace {

constexpr f64 NOT_A_NUMBER = std::numeric_limits<f64>::quiet_NaN();

/// One character of an expression, or the value of a group that stood there.
struct Piece {
    char character;
    f64 value = 0;
};
constexpr char GROUP = '\0';

int precedence(char character) {
    switch (character) {
        case '+':
        case '-': return 1;
        case '*':
        case '/': return 2;
        case '^': return 3;
        default: return 0;
    }
}

f64 apply(char operation, f64 left, f64 right) {
    // std::pow gives 1 for a power of 0 and for a base of 1, even if the other side is
    // not-a-number, so the error has to be caught before it.
    if (std::isnan(left) || std::isnan(right)) return NOT_A_NUMBER;
    switch (operation) {
        case '+': return left + right;
        case '-': return left - right;
        case '*': return left * right;
        case '/': return left / right;
        default: return std::pow(left, right);
    }
}

/// What stands between two operators: a number with blanks around it, or a group.
class Operand {
public:
    void add(const Piece& piece) {
        if (std::string_view(" \t\r\n\f\v").find(piece.character) != std::string_view::npos) {
            // A blank ends an operand that has begun; blanks before it don't count. So " 12 " is
            // 12, but "1 2" breaks at the 2.
            m_hasEnded = !m_digits.empty() || m_isGroup;
            return;
        }
        if (m_hasEnded || m_isGroup || (piece.character == GROUP && !m_digits.empty())) m_isBroken = true;
        if (piece.character == GROUP) {
            m_isGroup = true;
            m_value = piece.value;
        } else {
            m_digits += piece.character;
        }
    }
    f64 value() const {
        if (m_isBroken) return NOT_A_NUMBER;
        if (m_isGroup || m_digits.empty()) return m_value;
        // Keeps out words such as "inf" and "nan", which std::from_chars would accept.
        if (m_digits.find_first_not_of("0123456789.") != std::string::npos) return NOT_A_NUMBER;
        f64 number = 0;
        const auto end = m_digits.data() + m_digits.size();
        const auto read = std::from_chars(m_digits.data(), end, number, std::chars_format::fixed);
        // A second point stops the reading early: of "1.2.3" it takes "1.2", and the end isn't
        // reached.
        if (read.ptr != end || read.ec == std::errc::invalid_argument) return NOT_A_NUMBER;
        return read.ec == std::errc::result_out_of_range ? std::numeric_limits<f64>::infinity() : number;
    }

private:
    std::string m_digits;
    f64 m_value = 0;
    bool m_isGroup = false, m_hasEnded = false, m_isBroken = false;
};

/// The last `count` pieces, read from the last one to the first: an expression without parentheses.
f64 simpleResult(const std::vector<Piece>& pieces, std::size_t count) {
    // An empty expression ends here, and so does "()".
    if (count == 0) return NOT_A_NUMBER;
    std::vector<f64> values;
    std::string waiting;  // operators
    const auto applyAbove = [&](int limit) {
        // Equal rank is applied too, which makes 2^3^2 come out as 8^2 = 64.
        while (!waiting.empty() && precedence(waiting.back()) >= limit) {
            const f64 right = values.back();
            values.pop_back();
            values.back() = apply(waiting.back(), values.back(), right);
            waiting.pop_back();
        }
    };

    Operand operand;
    for (std::size_t i = 0; i < count; ++i) {
        const Piece& piece = pieces[pieces.size() - 1 - i];
        if (const int rank = precedence(piece.character)) {
            values.push_back(std::exchange(operand, {}).value());
            // In 2+3*4 the "*" leaves the waiting "+" alone, as 1 is below 2. At the end 3*4 gives
            // 12, then 2+12 gives 14.
            applyAbove(rank);
            waiting += piece.character;
        } else {
            operand.add(piece);
        }
    }
    values.push_back(operand.value());
    applyAbove(0);
    return values.back();
}

std::string textOf(const std::vector<Piece>& pieces) {
    std::string text;
    for (auto piece = pieces.rbegin(); piece != pieces.rend(); ++piece)
        text +=
            piece->character == GROUP ? fmt::format("{}", piece->value) : std::string(1, piece->character);
    return text;
}

}  // namespace

f64 CCalculator::getResult(std::string_view expression) {
    // From right to left, so that the innermost group is always on top: its end is the nearest ")".
    std::vector<Piece> pieces;
    for (auto left = expression.size(); left-- > 0;) {
        if (expression[left] != '(') {
            pieces.push_back({expression[left]});
            continue;
        }
        std::size_t length = 0;
        while (length < pieces.size() && pieces[pieces.size() - 1 - length].character != ')')
            ++length;
        if (length == pieces.size()) {
            CLog::log(fmt::format("表达式有误: {}{}", expression.substr(0, left + 1), textOf(pieces)),
                      "CCalculator");
            return NOT_A_NUMBER;
        }
        const f64 value = simpleResult(pieces, length);
        // The ")" goes together with the pieces of its group. In 2*(3+4)^2 the group gives 7, and
        // what is left is 2*7^2, which is 98.
        pieces.resize(pieces.size() - length - 1);
        pieces.push_back({GROUP, value});
    }
    // A ")" without its "(" is still among the pieces and lands in an operand, which makes the
    // result not-a-number.
    return simpleResult(pieces, pieces.size());
}

}  // namespace kv
