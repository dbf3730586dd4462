#include "platform/bytes/lzw.h"

#include <algorithm>
#include <array>
#include <utility>

#include "platform/bytes/base64.h"

// Codes are 9 to 12 bits wide, the highest bit first. Code 256 clears the dictionary, 257 ends the data. The encoder
// widens its codes one entry before the decoder knows that entry, so both count up to different limits.
namespace {

constexpr unsigned ClearCode = 256;
constexpr unsigned EndCode = 257;
constexpr unsigned FirstFree = 258;
constexpr unsigned Capacity = 4096;
constexpr int FirstWidth = 9;

class CBitWriter {
public:
    void Write(unsigned code, int width) {
        m_pending = m_pending << width | code;
        m_count += width;
        while (m_count >= 8) {
            m_count -= 8;
            m_bytes.push_back(static_cast<BYTE>(m_pending >> m_count));
        }
    }
    std::vector<BYTE> Finish() {
        if (m_count) Write(0, 8 - m_count);
        return std::move(m_bytes);
    }

private:
    std::vector<BYTE> m_bytes;
    unsigned m_pending = 0;
    int m_count = 0;
};

class CBitReader {
public:
    explicit CBitReader(std::span<const BYTE> data) : m_data(data) {}

    // The end code also stands for data that stops too early.
    unsigned Read(int width) {
        while (m_count < width) {
            if (m_data.empty()) return EndCode;
            m_pending = m_pending << 8 | m_data.front();
            m_data = m_data.subspan(1);
            m_count += 8;
        }
        m_count -= width;
        const unsigned code = m_pending >> m_count & ((1u << width) - 1);
        m_hasEnded = code == EndCode;
        return code;
    }
    bool HasEnded() const { return m_hasEnded; }  // with the end code itself

private:
    std::span<const BYTE> m_data;
    unsigned m_pending = 0;
    int m_count = 0;
    bool m_hasEnded = false;
};

// Finds the entry for a known string and one more byte.
class CEncodingDictionary {
public:
    CEncodingDictionary() { Clear(); }

    void Clear() {
        m_next = FirstFree;
        m_firstChild.fill(0);
    }
    unsigned Find(unsigned prefix, BYTE symbol) const {
        unsigned child = m_firstChild[prefix];
        while (child && m_symbol[child] != symbol) child = m_sibling[child];
        return child;
    }
    unsigned Add(unsigned prefix, BYTE symbol) {
        m_symbol[m_next] = symbol;
        m_sibling[m_next] = m_firstChild[prefix];
        m_firstChild[prefix] = static_cast<WORD>(m_next);
        return ++m_next;
    }
    unsigned Next() const { return m_next; }

private:
    unsigned m_next;
    std::array<WORD, Capacity> m_firstChild;  // 0 is no child: code 0 is a plain byte
    std::array<WORD, Capacity> m_sibling;
    std::array<BYTE, Capacity> m_symbol;
};

// Every entry but the plain bytes is another entry and one byte more.
struct DecodingDictionary {
    unsigned next = FirstFree;
    std::array<WORD, Capacity> prefix;
    std::array<BYTE, Capacity> symbol;

    BYTE FirstOf(unsigned code) const {
        while (code >= FirstFree) code = prefix[code];
        return static_cast<BYTE>(code);
    }
    void Append(std::vector<BYTE>& bytes, unsigned code) const {
        const size_t start = bytes.size();
        for (; code >= FirstFree; code = prefix[code]) bytes.push_back(symbol[code]);
        bytes.push_back(static_cast<BYTE>(code));
        std::reverse(bytes.begin() + start, bytes.end());
    }
};

}  // namespace

std::vector<BYTE> EncodeLzw(std::span<const BYTE> bytes) {
    if (bytes.empty()) return {};
    CBitWriter out;
    CEncodingDictionary dictionary;
    int width = FirstWidth;
    out.Write(ClearCode, width);
    unsigned known = bytes.front();
    for (BYTE symbol : bytes.subspan(1)) {
        if (unsigned longer = dictionary.Find(known, symbol)) {
            known = longer;
            continue;
        }
        out.Write(known, width);
        const unsigned next = dictionary.Add(known, symbol);
        if (next == 1u << width) ++width;
        if (next == Capacity) {
            out.Write(ClearCode, width);
            dictionary.Clear();
            width = FirstWidth;
        }
        known = symbol;
    }
    out.Write(known, width);
    if (dictionary.Next() + 1 == 1u << width) ++width;
    out.Write(EndCode, width);
    return out.Finish();
}

static std::vector<BYTE> Decode(CBitReader& in, size_t limit) {
    std::vector<BYTE> bytes;
    if (in.Read(FirstWidth) != ClearCode) return bytes;

    DecodingDictionary dictionary;
    int width = FirstWidth;
    bool afterClear = true;
    unsigned previous = 0;
    while (bytes.size() < limit) {
        const unsigned code = in.Read(width);
        if (code == EndCode) break;
        if (code == ClearCode) {
            dictionary.next = FirstFree;
            width = FirstWidth;
            afterClear = true;
            continue;
        }
        if (afterClear) {
            if (code > ClearCode) break;
            bytes.push_back(static_cast<BYTE>(code));
            afterClear = false;
        } else {
            if (code > dictionary.next || dictionary.next == Capacity) break;
            // A code may name the entry that it completes: the string before, and its own first byte again.
            const unsigned start = code == dictionary.next ? previous : code;
            dictionary.prefix[dictionary.next] = static_cast<WORD>(previous);
            dictionary.symbol[dictionary.next] = dictionary.FirstOf(start);
            dictionary.Append(bytes, code);
            ++dictionary.next;
            if (dictionary.next + 1 == 1u << width) ++width;
        }
        previous = code;
    }
    return bytes;
}

std::vector<BYTE> DecodeLzw(std::span<const BYTE> data, size_t limit) {
    CBitReader in(data);
    return Decode(in, limit);
}

std::wstring EncodeCompressedText(std::span<const BYTE> bytes) { return EncodeBase64(EncodeLzw(bytes)); }

static std::optional<std::vector<BYTE>> DecodeWholeGroups(std::wstring_view text) {
    constexpr size_t Group = 4;
    return DecodeBase64(text.substr(0, text.size() / Group * Group));
}

std::vector<BYTE> DecodeCompressedText(std::wstring_view text, size_t limit) {
    const auto packed = DecodeWholeGroups(text);
    return packed ? DecodeLzw(*packed, limit) : std::vector<BYTE>();
}

std::vector<BYTE> DecodeWholeText(std::wstring_view text, size_t limit) {
    const auto packed = DecodeWholeGroups(text);
    if (!packed) return {};
    CBitReader in(*packed);
    std::vector<BYTE> bytes = Decode(in, limit);
    return in.HasEnded() ? std::move(bytes) : std::vector<BYTE>();
}

std::optional<std::vector<BYTE>> DecodeText(std::wstring_view text) {
    std::optional<std::vector<BYTE>> written = DecodeBase64(text);
    if (!written) return {};
    std::vector<BYTE> bytes = DecodeLzw(*written);
    return bytes.empty() ? std::move(written) : std::move(bytes);
}
