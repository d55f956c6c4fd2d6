/*
 * Reads a captured exception by throwing it again and letting the handler that catches it decide
 * the answer, with a null pointer giving an empty text or false.
 */
#include "platform/object/Exception.h"

#include "platform/object/Type.h"

namespace platform {

Exception::Exception(std::string message, std::exception_ptr inner)
    : _message(std::move(message)), _inner(std::move(inner)) {}

namespace {

template <class Ours, class Other>
std::string Describe(const std::exception_ptr& error, Ours ours, Other other) {
    if (!error) return {};
    try {
        // Exception derives from std::exception, so its handler has to come first; otherwise our
        // own message and type name would never be used.
        std::rethrow_exception(error);
    } catch (const Exception& e) {
        return std::string(ours(e));
    } catch (const std::exception& e) {
        return other(e);
    } catch (...) {
        return "unknown";
    }
}

}  // namespace

std::string MessageOf(const std::exception_ptr& error) {
    return Describe(
        error, [](const Exception& e) { return e.Message(); },
        [](const std::exception& e) { return std::string(e.what()); });
}

std::string TypeNameOf(const std::exception_ptr& error) {
    // For a foreign exception, typeid sees through the reference to the type that was really
    // thrown.
    return Describe(
        error, [](const Exception& e) { return e.TypeName(); },
        [](const std::exception& e) { return Demangle(typeid(e).name()); });
}

bool IsCancellation(const std::exception_ptr& error) {
    if (!error) return false;
    try {
        std::rethrow_exception(error);
    } catch (const OperationCanceledException&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace platform
