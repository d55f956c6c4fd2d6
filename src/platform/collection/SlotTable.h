/*
 * Keeps elements in raw blocks that never move and finds them through an index of cells, probed
 * one by one from the home cell that the hash gives. HashOf makes the hash that Find, Insert and
 * Remove then share. The index can be rebuilt from the slots alone, since each element's hash is
 * stored beside it, and Rehash does so. Freed slots form a chain through their state, from which
 * insertions are served first. Insertions, removals and swaps of contents raise a version, by
 * which a walk notices a change.
 */
#pragma once

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <memory>
#include <new>
#include <utility>
#include <vector>

#include "platform/collection/Changes.h"
#include "platform/collection/Key.h"

namespace platform::detail {

// What HashMap and HashSet are made of: elements in numbered slots, and an index from hash to slot.
//
// A new element takes the slot that was freed last, else the next one, and a walk goes in slot order. Slots
// lie in blocks, each twice as long as the one before, so an element keeps its address for as long as it is
// present.
template <class Element, class KeyOf, class Hash, class Equal>
class SlotTable {
    static constexpr uint32_t kFirstBlock = 8;

    // While an element is here, the state holds its hash and is odd; else it is the slot that was freed
    // before.
    struct Slot {
        // A hash of 5 is stored as 11: shifted left by one, with the lowest bit set. A slot's
        // address is even because of its alignment, so neither a link to a freed slot nor the 0
        // that ends the chain can pass for a hash.
        uintptr_t state;
        // The union leaves the element's lifetime to Insert and Release, which construct and
        // destroy it by hand in raw memory.
        union {
            Element element;
        };
        Slot() = delete;
        bool IsUsed() const { return state & 1; }
        uint32_t StoredHash() const { return static_cast<uint32_t>(state >> 1); }
    };
    // A slot's address, below 16 bits of the hash; 0 when empty.
    class Cell {
    public:
        Cell() = default;
        Cell(const Slot& slot, uint32_t hash) : _bits(Tag(hash) | reinterpret_cast<uintptr_t>(&slot)) {}
        explicit operator bool() const { return _bits != 0; }
        Slot* At() const { return reinterpret_cast<Slot*>(_bits & kAddress); }
        // The slot if the hash may be the same: a wrong guess has bits of another hash in the address.
        bool MayHave(uint32_t hash) const { return (_bits ^ Tag(hash)) <= kAddress; }

    private:
        static constexpr uint64_t kAddress = (uint64_t{1} << 48) - 1;
        // Keeps the lowest 16 bits of the hash, while Home uses the highest, so the tag can still
        // tell apart hashes that share a home.
        static uint64_t Tag(uint32_t hash) { return uint64_t{hash} << 48; }
        uint64_t _bits = 0;
    };

public:
    template <bool IsConst>
    class Cursor {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = Element;
        using difference_type = std::ptrdiff_t;
        using reference = std::conditional_t<IsConst, const Element&, Element&>;
        using pointer = std::conditional_t<IsConst, const Element*, Element*>;

        Cursor() = default;
        template <bool OtherIsConst>
        requires(IsConst && !OtherIsConst) Cursor(const Cursor<OtherIsConst>& other)
            : _table(other._table),
              _at(other._at),
              _end(other._end),
              _block(other._block),
              _version(other._version) {}

        reference operator*() const { return _at->element; }
        pointer operator->() const { return &_at->element; }
        Cursor& operator++() {
            // Checked before _at moves, since after a change _end may be out of date or the block
            // gone.
            if (_version != _table->_version) [[unlikely]]
                ThrowChangedDuringWalk();
            ++_at;
            if (_at == _end || !_at->IsUsed()) [[unlikely]]
                SkipFree();
            return *this;
        }
        Cursor operator++(int) {
            auto before = *this;
            ++*this;
            return before;
        }
        // The end is a null _at, so a default cursor serves as the end of any table.
        bool operator==(const Cursor& other) const { return _at == other._at; }

    private:
        friend class SlotTable;
        template <bool>
        friend class Cursor;

        explicit Cursor(const SlotTable* table) : _table(table), _version(table->_version) {
            if (table->_count == 0) return;
            EnterBlock(0);
            SkipFree();
        }

        void EnterBlock(uint32_t block) {
            const auto first = FirstSlotOf(block);
            if (first >= _table->_used) {
                _at = _end = nullptr;
                return;
            }
            _block = block;
            _at = _table->_blocks[block];
            // The last block in use may be partly filled: with 10 slots used, block 1 starts at
            // slot 8 and its walk ends after 2 of its 16.
            _end = _at + std::min(SizeOf(block), _table->_used - first);
        }
        void SkipFree() {
            while (true) {
                if (_at == _end) {
                    EnterBlock(_block + 1);
                    if (!_at) return;
                }
                if (_at->IsUsed()) return;
                ++_at;
            }
        }

        const SlotTable* _table = nullptr;
        Slot* _at = nullptr;
        Slot* _end = nullptr;
        uint32_t _block = 0;
        uint32_t _version = 0;
    };

    SlotTable() = default;
    explicit SlotTable(Hash hash, Equal equal = {}) : _hash(std::move(hash)), _equal(std::move(equal)) {}
    SlotTable(const SlotTable& other) : _hash(other._hash), _equal(other._equal) {
        // Makes cells for all elements at once, so that no insertion below rehashes. The copy
        // fills fresh slots in walk order, so it keeps the order but not the gaps.
        Reserve(other._count);
        for (auto it = other.Begin(); it != Cursor<true>(); ++it) Insert(HashOf(KeyOf()(*it)), *it);
    }
    SlotTable(SlotTable&& other) noexcept : _hash(other._hash), _equal(other._equal) { SwapContents(other); }
    SlotTable& operator=(SlotTable other) noexcept {
        std::swap(_hash, other._hash);
        std::swap(_equal, other._equal);
        SwapContents(other);
        return *this;
    }
    ~SlotTable() {
        DestroyElements();
        for (uint32_t i = 0; i < _blocks.size(); ++i) FreeBlock(_blocks[i]);
    }

    uint32_t Count() const { return _count; }
    Cursor<false> Begin() { return Cursor<false>(this); }
    Cursor<true> Begin() const { return Cursor<true>(this); }

    template <class K>
    uint32_t HashOf(const K& key) const {
        // The multiplication carries differences in low bits up to the high ones, from which Home
        // takes the cell. With eight cells, hashes 1 and 2 become 0x9E3779B9 and 0x3C6EF372, at
        // home in cells 4 and 1.
        return static_cast<uint32_t>(uint64_t{_hash(key)} * 0x9E3779B97F4A7C15u >> 32);
    }

    template <class K>
    Element* Find(uint32_t hash, const K& key) const {
        // Ends because Insert leaves at least a quarter of the cells empty. A table without cells
        // of its own looks at the one shared empty cell.
        for (auto cell = Home(hash);; cell = (cell + 1) & _mask) {
            const auto entry = _index[cell];
            if (!entry) return nullptr;
            if (!entry.MayHave(hash)) continue;
            auto& element = entry.At()->element;
            if (_equal(KeyOf()(element), key)) return &element;
        }
    }

    // The caller knows that the key is absent.
    template <class... Args>
    Element& Insert(uint32_t hash, Args&&... args) {
        // Eight cells take six elements, and the seventh makes them sixteen. The test for a zero
        // mask keeps the shared cell from being written. Growing comes before a slot is taken, so
        // a failed allocation leaves nothing to undo.
        if ((_count + 1) * 4ull > (_mask + 1) * 3ull || _mask == 0)
            Rehash(std::max(8ull, (_mask + 1) * 2ull));
        auto& slot = TakeSlot();
        try {
            ::new (static_cast<void*>(std::addressof(slot.element))) Element(std::forward<Args>(args)...);
        } catch (...) {
            GiveBack(slot);
            throw;
        }
        slot.state = uintptr_t{hash} << 1 | 1;
        ++_count;
        ++_version;
        PutIntoIndex(slot);
        return slot.element;
    }

    // What take(element) returns ends after the slot is free: whatever that sets off finds the table in
    // order.
    template <class K, class F>
    bool Remove(uint32_t hash, const K& key, F&& take) {
        for (auto cell = Home(hash);; cell = (cell + 1) & _mask) {
            const auto entry = _index[cell];
            if (!entry) return false;
            auto& slot = *entry.At();
            if (!entry.MayHave(hash) || !_equal(KeyOf()(slot.element), key)) continue;
            // The index must be in order first: Release calls code from outside, which may use the
            // table.
            CloseGap(cell);
            Release(slot, take);
            return true;
        }
    }

    template <class Match, class F>
    int RemoveAll(Match&& match, F&& take) {
        int removed = 0;
        EachElement([&](Slot& slot) {
            if (!match(slot.element)) return;
            auto cell = Home(slot.StoredHash());
            while (_index[cell].At() != &slot) cell = (cell + 1) & _mask;
            CloseGap(cell);
            Release(slot, take);
            ++removed;
        });
        return removed;
    }

    // A change even when nothing was there. Keeps the memory.
    void Clear() {
        SlotTable old(_hash, _equal);
        SwapContents(old);  // what the elements' end sets off finds an empty table
        old.DestroyElements();
        // The elements are destroyed already, so old must forget them or its destructor would do
        // it again.
        old._used = old._count = 0;
        old._free = nullptr;
        std::fill_n(old._cells.get(), old._cells ? old._mask + 1 : 0, Cell{});
        // The emptied memory comes back, unless the elements' end has put new ones into this
        // table; then old frees it.
        if (_blocks.empty()) SwapContents(old);
    }

    void Reserve(size_t count) {
        // Leaves count elements within Insert's limit: 6 gives 9, rounded up to 16 cells. A count
        // of 0 gives 1, which allocates nothing.
        const auto cells = std::bit_ceil(count * 4 / 3 + 1);
        if (cells > _mask + 1ull) Rehash(std::max<size_t>(8, cells));
    }

private:
    static uint32_t BlockOf(uint32_t slot) {
        // Adding 8 makes each block begin at a power of two: slots 0 to 7 are in block 0, 8 to 23
        // in block 1, 24 to 55 in block 2.
        return std::bit_width(slot + kFirstBlock) - std::bit_width(kFirstBlock);
    }
    static uint32_t SizeOf(uint32_t block) { return kFirstBlock << block; }
    static uint32_t FirstSlotOf(uint32_t block) { return SizeOf(block) - kFirstBlock; }
    // Widened to 64 bits because _shift is 32 while there are no cells, and a 32-bit value can't
    // be shifted that far.
    uint32_t Home(uint32_t hash) const { return static_cast<uint32_t>(uint64_t{hash} >> _shift); }

    Slot& TakeSlot() {
        if (_free) {
            auto& slot = *_free;
            _free = reinterpret_cast<Slot*>(slot.state);
            slot.state = 0;
            return slot;
        }
        const auto block = BlockOf(_used);
        if (block == _blocks.size()) {
            // Room for the pointer comes first: if push_back had to grow and failed, the new block
            // would be lost.
            _blocks.reserve(block + 1);
            _blocks.push_back(static_cast<Slot*>(
                ::operator new(sizeof(Slot) * SizeOf(block), std::align_val_t(alignof(Slot)))));
        }
        auto& slot = _blocks[block][_used++ - FirstSlotOf(block)];
        slot.state = 0;
        return slot;
    }
    void GiveBack(Slot& slot) {
        slot.state = reinterpret_cast<uintptr_t>(_free);
        _free = &slot;
    }
    static void FreeBlock(Slot* block) { ::operator delete(block, std::align_val_t(alignof(Slot))); }

    template <class F>
    void Release(Slot& slot, F&& take) {
        --_count;
        ++_version;
        // While take and the destructor run, the slot is neither in use nor in the chain, so an
        // insertion from there can't land in it.
        slot.state = 0;
        [[maybe_unused]] const auto last = take(slot.element);
        slot.element.~Element();
        GiveBack(slot);
    }

    void PutIntoIndex(const Slot& slot) {
        auto cell = Home(slot.StoredHash());
        while (_index[cell]) cell = (cell + 1) & _mask;
        _index[cell] = Cell(slot, slot.StoredHash());
    }
    // Empties a cell and moves those behind it forward that would no longer be found.
    void CloseGap(uint32_t gap) {
        for (auto cell = (gap + 1) & _mask; _index[cell]; cell = (cell + 1) & _mask) {
            const auto home = Home(_index[cell].At()->StoredHash());
            // An element stays if its home lies behind the gap. With eight cells, gap 6 and cell
            // 0, one at home in 7 is 1 step from home but 2 from the gap, so it stays. One at home
            // in 6 moves, and cell 0 becomes the gap.
            if (((cell - home) & _mask) < ((cell - gap) & _mask)) continue;
            _index[gap] = _index[cell];
            gap = cell;
        }
        _index[gap] = {};
    }
    void Rehash(size_t cells) {
        // A failed allocation leaves the old index in place. Cursors walk slots and not cells, so
        // the version needn't change.
        _cells = std::make_unique<Cell[]>(cells);
        _index = _cells.get();
        _mask = static_cast<uint32_t>(cells - 1);
        _shift = 32 - std::countr_zero(cells);
        EachElement([&](const Slot& slot) { PutIntoIndex(slot); });
    }

    template <class F>
    void EachElement(F&& f) {
        for (uint32_t block = 0; block < _blocks.size() && FirstSlotOf(block) < _used; ++block) {
            for (uint32_t i = 0; i < SizeOf(block) && FirstSlotOf(block) + i < _used; ++i) {
                auto& slot = _blocks[block][i];
                if (slot.IsUsed()) f(slot);
            }
        }
    }
    void DestroyElements() {
        if constexpr (!std::is_trivially_destructible_v<Element>) {
            EachElement([](Slot& slot) { slot.element.~Element(); });
        }
    }
    void SwapContents(SlotTable& other) noexcept {
        std::swap(_blocks, other._blocks);
        std::swap(_cells, other._cells);
        std::swap(_index, other._index);
        std::swap(_mask, other._mask);
        std::swap(_shift, other._shift);
        std::swap(_used, other._used);
        std::swap(_count, other._count);
        std::swap(_free, other._free);
        // Cursors keep the table's address, so those of both tables must fail at their next step.
        ++_version;
        ++other._version;
    }

    inline static Cell s_noCells[1] = {};

    std::vector<Slot*> _blocks;
    std::unique_ptr<Cell[]> _cells;
    Cell* _index = s_noCells;
    uint32_t _mask = 0;
    uint32_t _shift = 32;
    uint32_t _used = 0;  // slots that were ever taken since the last Clear
    uint32_t _count = 0;
    Slot* _free = nullptr;  // the slot that was freed last
    uint32_t _version = 0;
    [[no_unique_address]] Hash _hash;
    [[no_unique_address]] Equal _equal;
};

// A key as the table looks it up: text and object references as they are, anything else as a K.
template <class K, class Hash, class Q>
decltype(auto) LookupKey(const Q& key) {
    if constexpr (std::is_same_v<K, Q>) {
        // The parentheses make decltype(auto) give a reference; without them the key would be
        // copied.
        return (key);
    } else if constexpr (std::is_same_v<Hash, KeyHash> &&
                         ((TextLike<K> && TextLike<Q>) || (ObjectReference<K> && ObjectReference<Q>))) {
        if constexpr (TextLike<Q>) {
            return std::string_view(key);
        } else {
            return (key);
        }
    } else {
        return static_cast<K>(key);
    }
}

}  // namespace platform::detail
