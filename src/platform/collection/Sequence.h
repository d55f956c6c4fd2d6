#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <iterator>
#include <memory>
#include <type_traits>
#include <utility>

namespace platform {

// One walk over lazily made items, written as a coroutine that yields them. It reads nothing before the first
// step, and is finished after its last item, after Close and after an error.
template <class T>
class Cursor {
    using Item = std::remove_reference_t<T>;
    using Shown = std::conditional_t<std::is_reference_v<T>, Item, const Item>;

public:
    struct promise_type {
        Cursor get_return_object() {
            return Cursor(std::coroutine_handle<promise_type>::from_promise(*this));
        }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always yield_value(Shown& item) noexcept {
            current = std::addressof(item);
            return {};
        }
        void return_void() {}
        void unhandled_exception() { error = std::current_exception(); }
        void await_transform() = delete;  // a walk never waits

        Shown* current = nullptr;
        std::exception_ptr error;
    };

    Cursor() = default;
    Cursor(Cursor&& other) noexcept
        : _source(std::move(other._source)), _walk(std::exchange(other._walk, nullptr)) {}
    Cursor& operator=(Cursor&& other) noexcept {
        if (this == &other) return *this;
        Close();
        _source = std::move(other._source);
        _walk = std::exchange(other._walk, nullptr);
        return *this;
    }
    ~Cursor() { Close(); }

    // False at the end, and at every call after it.
    bool MoveNext() {
        if (!_walk) return false;
        _walk.resume();
        if (!_walk.done()) return true;
        const auto error = _walk.promise().error;
        Close();
        if (error) std::rethrow_exception(error);
        return false;
    }
    // The item of the last step that gave one.
    Shown& Current() const { return *_walk.promise().current; }
    void Close() {
        if (const auto walk = std::exchange(_walk, nullptr)) walk.destroy();
        _source.reset();
    }

private:
    template <class>
    friend class Sequence;
    explicit Cursor(std::coroutine_handle<promise_type> walk) : _walk(walk) {}

    std::shared_ptr<const void> _source;  // the function whose captures the walk uses
    std::coroutine_handle<promise_type> _walk;
};

// Items that are made one by one while somebody walks them; each walk starts anew.
//
//   Sequence<int> Squares(int count) {
//       return [count]() -> Cursor<int> {
//           for (int i = 0; i < count; ++i) co_yield i * i;
//       };
//   }
template <class T>
class Sequence {
public:
    class iterator;
    using const_iterator = iterator;
    using value_type = std::remove_cvref_t<T>;

    Sequence() = default;  // without items
    template <class F>
    requires std::is_same_v<std::invoke_result_t<const F&>, Cursor<T>> Sequence(F walk)
        : _walk(std::make_shared<const std::function<Cursor<T>()>>(std::move(walk))) {}

    Cursor<T> GetCursor() const {
        if (!_walk) return {};
        auto cursor = (*_walk)();
        cursor._source = _walk;
        return cursor;
    }

    class iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using value_type = std::remove_cvref_t<T>;
        using difference_type = std::ptrdiff_t;
        using reference = decltype(std::declval<Cursor<T>>().Current());
        using pointer = std::remove_reference_t<reference>*;

        iterator() = default;
        explicit iterator(Cursor<T> cursor) : _cursor(std::make_shared<Cursor<T>>(std::move(cursor))) {
            ++*this;
        }
        reference operator*() const { return _cursor->Current(); }
        pointer operator->() const { return &_cursor->Current(); }
        iterator& operator++() {
            if (!_cursor->MoveNext()) _cursor.reset();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(const iterator& other) const { return _cursor == other._cursor; }

    private:
        std::shared_ptr<Cursor<T>> _cursor;
    };
    iterator begin() const { return iterator(GetCursor()); }
    iterator end() const { return {}; }

private:
    std::shared_ptr<const std::function<Cursor<T>()>> _walk;
};

}  // namespace platform
