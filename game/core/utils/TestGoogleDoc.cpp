/*
 * Posts a text as a web form and logs how the request ended.
 */
#include "game/core/utils/TestGoogleDoc.h"

#include "engine/core/Log.h"
#include "engine/net/Http.h"
#include "engine/net/Url.h"

using namespace engine;

void TestGoogleDoc::Send(const std::string& text) {
    HttpRequest request;
    request.url = address;
    request.method = "POST";
    request.headers = {{"Content-Type", "application/x-www-form-urlencoded"}};
    // Escaping keeps characters such as "&" and "=" in the text from splitting the form's single
    // field.
    request.body = "text=" + Url::Escape(text);
    // The callback captures nothing, so it doesn't need this component to exist when the answer
    // comes.
    Http::Send(std::move(request), [](const HttpAnswer& answer) {
        if (answer.IsSuccess())
            Log::Info("Success: " + answer.body);
        else
            Log::Error("Error: " + (answer.error.empty() ? "status " + std::to_string(answer.status) : answer.error));
    });
}

DESCRIBE(TestGoogleDoc, Component) {
    FIELDS(address);
    OPERATIONS(Send);
}
