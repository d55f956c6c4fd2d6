#pragma once

#include <cstdint>
#include <iterator>
#include <memory>
#include <utility>

#include "platform/collection/Changes.h"
#include "platform/object/Exception.h"

namespace platform {

template <class T>
class LinkedList;

// An entry of a linked list that keeps its identity and its value when it is unlinked, and can be linked
// again.
template <class T>
class LinkedListNode : public std::enable_shared_from_this<LinkedListNode<T>> {
public:
    explicit LinkedListNode(T value) : Value(std::move(value)) {}

    T Value;

    // None at the ends and for a node that is in no list.
    const std::shared_ptr<LinkedListNode>& Next() const { return _next; }
    std::shared_ptr<LinkedListNode> Previous() const {
        return _previous ? _previous->shared_from_this() : nullptr;
    }
    LinkedList<T>* List() const { return _list; }

private:
    friend class LinkedList<T>;

    std::shared_ptr<LinkedListNode> _next;
    LinkedListNode* _previous = nullptr;
    LinkedList<T>* _list = nullptr;
};

// A doubly linked list whose nodes are handles: whoever holds one removes it, or inserts next to it, in
// constant time. Linking a node that is in a list, or naming one that is not in this list, throws
// InvalidOperationException.
template <class T>
class LinkedList {
public:
    using Node = LinkedListNode<T>;
    using NodeRef = std::shared_ptr<Node>;
    using value_type = T;
    class iterator;
    using const_iterator = iterator;

    LinkedList() = default;
    LinkedList(const LinkedList&) = delete;
    LinkedList& operator=(const LinkedList&) = delete;
    ~LinkedList() { Clear(); }

    int Count() const { return _count; }
    bool IsEmpty() const { return _count == 0; }
    const NodeRef& First() const { return _first; }
    NodeRef Last() const { return _last ? _last->shared_from_this() : nullptr; }

    NodeRef AddFirst(T value) { return LinkNew(nullptr, std::move(value)); }
    NodeRef AddLast(T value) { return LinkNew(_last, std::move(value)); }
    NodeRef AddAfter(const NodeRef& anchor, T value) {
        CheckOwn(anchor);
        return LinkNew(anchor.get(), std::move(value));
    }
    NodeRef AddBefore(const NodeRef& anchor, T value) {
        CheckOwn(anchor);
        return LinkNew(anchor->_previous, std::move(value));
    }
    void LinkFirst(const NodeRef& node) {
        CheckFree(node);
        Link(nullptr, node);
    }
    void LinkLast(const NodeRef& node) {
        CheckFree(node);
        Link(_last, node);
    }
    void LinkAfter(const NodeRef& anchor, const NodeRef& node) {
        CheckOwn(anchor);
        CheckFree(node);
        Link(anchor.get(), node);
    }
    void LinkBefore(const NodeRef& anchor, const NodeRef& node) {
        CheckOwn(anchor);
        CheckFree(node);
        Link(anchor->_previous, node);
    }

    // Hands over the list's share of the node.
    NodeRef Unlink(const NodeRef& node) {
        CheckOwn(node);
        auto& place = node->_previous ? node->_previous->_next : _first;
        (node->_next ? node->_next->_previous : _last) = node->_previous;
        auto unlinked = std::move(place);  // the argument may be this very link
        place = std::move(unlinked->_next);
        unlinked->_previous = nullptr;
        unlinked->_list = nullptr;
        --_count;
        ++_version;
        return unlinked;
    }
    // Removes the first equal value.
    bool Remove(const T& value) {
        const auto node = Find(value);
        if (node) Unlink(node);
        return node != nullptr;
    }
    void RemoveFirst() {
        CheckFilled();
        Unlink(First());
    }
    void RemoveLast() {
        CheckFilled();
        Unlink(Last());
    }
    void Clear() {
        ++_version;
        auto node = std::exchange(_first, nullptr);
        _last = nullptr;
        _count = 0;
        for (auto* each = node.get(); each; each = each->_next.get()) each->_list = nullptr;
        while (node) {
            node->_previous = nullptr;
            node = std::exchange(node->_next, nullptr);
        }
    }

    NodeRef Find(const T& value) const {
        for (auto node = _first; node; node = node->_next) {
            if (node->Value == value) return node;
        }
        return nullptr;
    }
    NodeRef FindLast(const T& value) const {
        for (auto* node = _last; node; node = node->_previous) {
            if (node->Value == value) return node->shared_from_this();
        }
        return nullptr;
    }
    bool Contains(const T& value) const { return Find(value) != nullptr; }

    // From first to last. A step after a change of the list throws InvalidOperationException.
    class iterator {
    public:
        using iterator_category = std::forward_iterator_tag;
        using value_type = T;
        using difference_type = std::ptrdiff_t;
        using reference = T&;
        using pointer = T*;

        iterator() = default;
        explicit iterator(const LinkedList* list)
            : _list(list), _node(list->_first.get()), _version(list->_version) {}

        T& operator*() const { return _node->Value; }
        T* operator->() const { return &_node->Value; }
        iterator& operator++() {
            if (_version != _list->_version) [[unlikely]]
                ThrowChangedDuringWalk();
            _node = _node->_next.get();
            return *this;
        }
        iterator operator++(int) {
            auto before = *this;
            ++*this;
            return before;
        }
        bool operator==(const iterator& other) const { return _node == other._node; }

    private:
        const LinkedList* _list = nullptr;
        Node* _node = nullptr;
        uint32_t _version = 0;
    };
    iterator begin() const { return iterator(this); }
    iterator end() const { return {}; }
    size_t size() const { return static_cast<size_t>(_count); }

private:
    void CheckOwn(const NodeRef& node) const {
        if (!node) throw ArgumentNullException("There is no node to work with.");
        if (node->_list != this) throw InvalidOperationException("The node is not in this list.");
    }
    void CheckFilled() const {
        if (IsEmpty()) throw InvalidOperationException("The list is empty.");
    }
    static void CheckFree(const NodeRef& node) {
        if (!node) throw ArgumentNullException("There is no node to link.");
        if (node->_list) throw InvalidOperationException("The node is in a list already.");
    }
    NodeRef LinkNew(Node* previous, T value) {
        auto node = std::make_shared<Node>(std::move(value));
        Link(previous, node);
        return node;
    }
    void Link(Node* previous, NodeRef node) {
        auto& place = previous ? previous->_next : _first;
        (place ? place->_previous : _last) = node.get();
        node->_previous = previous;
        node->_next = std::move(place);
        node->_list = this;
        place = std::move(node);
        ++_count;
        ++_version;
    }

    NodeRef _first;
    Node* _last = nullptr;
    int _count = 0;
    uint32_t _version = 0;
};

}  // namespace platform
