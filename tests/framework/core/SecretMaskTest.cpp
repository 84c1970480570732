/*
 * Checks that `MaskSecrets` replaces the values of certain keys with three asterisks and leaves
 * the keys, spacing and escapes around them as they are.
 */
#include "framework/core/SecretMask.h"

#include <gtest/gtest.h>

namespace framework {
namespace {

TEST(SecretMask, HidesSecretsHoweverTheyAreQuotedOrEscaped) {
    // A string value ends at a quote that is escaped as deeply as the one that opened it, so a
    // more deeply escaped quote within a nested secret doesn't end it. Numbers and arrays become
    // bare asterisks, while null stays. Text that is cut off within or just before the value still
    // gets the asterisks. Keys must match as a whole: `tokens` and `my_token` keep their values.
    const struct {
        const char* text;
        const char* masked;
    } CASES[] = {
        {R"({"req_id":7,"token":"s3cret","task":"a"})", R"({"req_id":7,"token":"***","task":"a"})"},
        {R"({"login":{"id":5,"token" :  "s3cret"}})", R"({"login":{"id":5,"token" :  "***"}})"},
        {R"({"fb_tkn":"s3cret","ntoken":"","email":"a@b.c"})",
         R"({"fb_tkn":"***","ntoken":"***","email":"***"})"},
        {R"({"transaction_data":"{\"json\":\"{\\\"a\\\":1}\",\"s\":\"s3cret\"}","x":1})",
         R"({"transaction_data":"***","x":1})"},
        {R"({"to\u006ben":"s3cret"})", R"({"to\u006ben":"***"})"},
        {R"({"token":"s3\"cret\\","x":"y"})", R"({"token":"***","x":"y"})"},
        {R"({"msg":"{\"token\":\n\"s3\\\"cret\\\\\",\"x\":1}"})",
         R"({"msg":"{\"token\":\n\"***\",\"x\":1}"})"},
        {R"({"msg":"{\u0022token\u0022:\u0022s3cret\u0022}"})",
         R"({"msg":"{\u0022token\u0022:\u0022***\u0022}"})"},
        {R"({"token":12345,"x":[{"token":["s3],","cret"]}]})", R"({"token":***,"x":[{"token":***}]})"},
        {R"({"token":null,"msg":"{\"token\":null}"})", R"({"token":null,"msg":"{\"token\":null}"})"},
        {R"({'token':'s3cret'} {token: s3cret})", R"({'token':'***'} {token: ***})"},
        {R"({"token":"s3cret)", R"({"token":"***)"},
        {R"({"token":)", R"({"token":***)"},
        {R"({"tokens":"3","kind":"token","msg":"a:b","my_token":"x"})",
         R"({"tokens":"3","kind":"token","msg":"a:b","my_token":"x"})"},
        {"", ""},
        {"\\:\\", "\\:\\"},
    };
    for (const auto& [text, masked] : CASES) EXPECT_EQ(MaskSecrets(text), masked);
}

}  // namespace
}  // namespace framework
